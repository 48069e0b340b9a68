// The active prompts, which drive red dots and circle effects. A prompt lights two keys: its type, and its
// type followed by its own key.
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
  /// Dispatches all active prompts again, for icons that a new level has unlocked.
  void updateDelayInfo() const;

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
