/*
 * Keeps the prompts by type and key, and announces when a mark for a type or for a single prompt
 * changes. Adding and removing both run through change, which compares the light before and after.
 */
#include "app/modules/Public/Cache/PromptCache.h"

#include <set>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/Cache.h"

// A bare type combines all its prompts, while type and key joined name a single one: "mail" covers
// "mail7" and "mail8".
PromptCache::Light PromptCache::lit(std::string_view key) const {
  Light light;
  for (const auto& [names, prompt] : prompts_) {
    const auto& [type, own] = names;
    if (key != type && key != type + own) continue;
    light.isDot |= prompt.isDot;
    light.isCircle |= prompt.isCircle;
  }
  return light;
}

void PromptCache::change(const std::string& type, const std::string& promptKey,
                         const std::function<void()>& how) {
  // Both names can be affected. If "mail7" goes while "mail8" keeps its dot, only "mail7" is
  // announced as out.
  const std::set<std::string> keys = {type, type + promptKey};
  std::map<std::string, Light> before;
  for (const auto& key : keys) before[key] = lit(key);
  how();
  for (const auto& key : keys) {
    const Light now = lit(key);
    // Marks that stand for any prompt are lit by either kind, so both kinds hear that the last one is gone.
    const bool wentOut = now == Light() && before[key] != Light();
    if (wentOut || now.isDot != before[key].isDot)
      EventDispatcher::dispatchEvent(EventType::PUBLIC_RED_DOT, {key, now.isDot});
    if (wentOut || now.isCircle != before[key].isCircle)
      EventDispatcher::dispatchEvent(EventType::PUBLIC_CIRCLE_EFFECT, {key, now.isCircle});
  }
}

void PromptCache::addPrompt(const EventType::PublicAddPrompt& prompt) {
  change(prompt.promptType, prompt.promptKey, [&] {
    // Replaces a prompt of the same names, so a dot can turn into a circle.
    prompts_[{prompt.promptType, prompt.promptKey}] = {prompt.isDot, prompt.isCircle};
  });
}

void PromptCache::removePrompt(const EventType::PublicRemovePrompt& prompt) {
  change(prompt.promptType, prompt.promptKey, [&] { prompts_.erase({prompt.promptType, prompt.promptKey}); });
}

void PromptCache::updateDelayInfo() const {
  std::set<std::string> keys;
  // The names are gathered first, so a listener may change the prompts during the announcements.
  // Only lit marks are repeated.
  for (const auto& [names, prompt] : prompts_) keys.insert({names.first, names.first + names.second});
  for (const auto& key : keys) {
    const Light now = lit(key);
    if (now.isDot) EventDispatcher::dispatchEvent(EventType::PUBLIC_RED_DOT, {key, true});
    if (now.isCircle) EventDispatcher::dispatchEvent(EventType::PUBLIC_CIRCLE_EFFECT, {key, true});
  }
}

PromptCache& Cache::promptCache() { return ofRole<PromptCache>(); }
