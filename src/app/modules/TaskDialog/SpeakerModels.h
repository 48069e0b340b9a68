#pragma once

#include <map>
#include <optional>

#include "engine/scene/Node.h"

/// The figures of those who speak in a dialog. Each is created on first use and then kept; one is shown.
class SpeakerModels : public pv::Node {
 public:
  explicit SpeakerModels(int npcModelId) : npcModelId_(npcModelId) {}
  void build() override;

  /// Returns false if that model is on show already. A model that is created for the player wears the
  /// player's looks.
  bool showModel(int modelId, bool isPlayer);

 private:
  void addModel(int modelId, bool isPlayer);

  int npcModelId_;
  std::map<int, Ptr> models_;
  std::optional<int> shown_;
};
