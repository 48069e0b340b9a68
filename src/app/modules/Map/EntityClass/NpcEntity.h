#pragma once

#include "app/gamedefine/client/clientDefine.h"
#include "app/modules/Map/EntityClass/SpxEntity.h"

struct NpcRow;

namespace MapDefines {

class HeadwearNpc;

/// The view of an NPC; its data is an `NpcEntityData`. Size and shadow come from its row of the NPC table.
class NpcEntity : public SpxEntity {
 public:
  using SpxEntity::SpxEntity;

  void changeModel(std::int64_t modelId) override;
  /// A facing that the model lacks shows its side.
  void changeFaceModel(ModelFaces face) override;
  bool isFightNPC() const;
  /// Sets the quest icon above its name.
  void setTaskStatus(Define::QuestState state);

  /// Lets the NPC appear out of a flash. It must have a parent.
  void playBornEffect();
  /// Lets the NPC fade in a flash, and removes it.
  void playDestroyEffect();

 protected:
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _onExitScene() override;
  void _showData() override;
  void _updateProperty(const EventType::MapUpdateEntityProperty& change) override;
  void updateNameHandler() override;
  bool takesTaps() const override { return true; }
  void _onTapHandler() override { reportTap(); }

 private:
  void updateEntity();
  /// Adds the flash beside this node, where it plays once. Null without a parent.
  Ptr playFlash(double frameTime);
  int getNpcId() const;
  const NpcRow* findRow() const;
  HeadwearNpc& npcHeadwear() const;

  Ptr bornEffect_;
};

}  // namespace MapDefines
