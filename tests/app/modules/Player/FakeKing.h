/*
 * Writes the calls made on the player's entity down as lines of text, so that a test can compare
 * them in order. A test calls install(), lets the code under test act through the player cache,
 * and then calls take(), which hands over the lines and leaves the list empty for the next step.
 */
#pragma once

#include <string>
#include <vector>

#include "app/common/StringUtil.h"
#include "app/modules/Player/Cache/KingEntity.h"
#include "app/modules/Player/PlayerCache.h"

/// Stands for the player's entity on the map, and notes what it is asked to do.
class FakeKing : public KingEntity {
 public:
  // The cache and the test share the same object, so the test can read its notes and set meditates
  // while the cache uses it.
  static std::shared_ptr<FakeKing> install() {
    auto king = std::make_shared<FakeKing>();
    Cache::playerCache().setKingEntity(king);
    return king;
  }
  /// The calls since the last time.
  std::vector<std::string> take() { return std::exchange(calls_, {}); }

  void setData(std::shared_ptr<Proto::BroadCast::SEntityInfo> record) override {
    note("record %s", record->entityName);
  }
  void updateProperty(EntityProperty property, const Value& value) override {
    // The type held by the variant tells a property from an attribute. Their numbers alone
    // wouldn't, so the word goes in front of the number.
    const bool isIndex = std::holds_alternative<Define::PropertyIndex>(property);
    note("%s %s = %s", isIndex ? "property" : "attribute",
         std::visit([](auto id) { return Define::number(id); }, property),
         std::visit([](const auto& held) { return StringUtil::Argument(held); }, value));
  }
  void changeMoveStatus(int status, const std::string& jump) override { note("status %s %s", status, jump); }
  bool getIsZazening() const override { return meditates; }
  void clearJobs() override { note("clear jobs"); }
  void playKingAttrChangeEffect(const std::string& name, std::int64_t change, bool isPercent) override {
    note("%s %s%s", name, change, isPercent ? "%" : "");
  }
  void playFPTextEffect(std::int64_t from, std::int64_t to) override { note("power %s to %s", from, to); }
  void playUpgradeEffect() override { note("level up"); }
  void playExpEffect(const std::string& uniqueKey, std::int64_t exp) override {
    note("exp %s at %s", exp, uniqueKey);
  }
  void showFlutterItem(const std::string& iconPath) override { note("item %s", iconPath); }

  // Set by the test as the answer of getIsZazening(), which leaves no note.
  bool meditates = false;

 private:
  template <class... Values>
  void note(std::string_view format, const Values&... values) {
    // Wrapping each value as an Argument lets %s take numbers and strings alike.
    calls_.push_back(formatText(format, {StringUtil::Argument(values)...}));
  }

  std::vector<std::string> calls_;
};
