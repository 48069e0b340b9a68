// What waits for the player. A prompt lights the dots and circles of two keys: its type, and the type
// followed by its own key.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "app/modules/Public/PublicEvents.h"

class PromptCache {
 public:
  void addPrompt(const EventType::PublicAddPrompt& prompt);
  void removePrompt(const EventType::PublicRemovePrompt& prompt);
  /// Icons may have come with a new level: all that is lit is told again.
  void updateDelayInfo() const;
  void clear() { prompts_.clear(); }

  bool isDotPromptByKey(std::string_view key) const { return lit(key).isDot; }
  bool isCirclePromptByKey(std::string_view key) const { return lit(key).isCircle; }
  bool isPromptByKey(std::string_view key) const { return lit(key) != Light(); }
  bool isPromptByPromptType(std::string_view promptType) const { return isPromptByKey(promptType); }

 private:
  struct Light {
    bool isDot = false, isCircle = false;
    bool operator==(const Light&) const = default;
  };
  Light lit(std::string_view key) const;
  void change(const std::string& type, const std::string& promptKey, const std::function<void()>& how);

  std::map<std::pair<std::string, std::string>, Light> prompts_;
};

namespace Cache {
PromptCache& promptCache();
}
