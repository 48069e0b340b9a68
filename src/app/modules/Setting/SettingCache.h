// The player's settings in two copies: the one in force, and the one that screens edit until it is saved.
#pragma once

#include <set>
#include <span>
#include <string>
#include <string_view>
#include <variant>

struct SettingData {
  /// The bits of a change code.
  static constexpr int DEVICE_KEPT = 1, SERVER_KEPT = 2;

  // Kept on the device
  bool silence = false;
  int musicVolume = 50, soundVolume = 50;
  bool savePower = false;
  bool downloadPlaying = true;  // further resources while playing
  bool downloadWithoutWifi = false;

  // Kept by the server. Shielding: what isn't shown of others
  bool hidePlayerInfo = false, hidePlayerTitle = false;
  bool hideFriendPlayerPet = false, hideEnemyPlayerPet = false;
  bool hideSkillEffect = false, hideFlowerEffect = false, hideWing = false;
  int showPlayerNum = 10;  // at most so many at once
  bool hideTrack = false, hideHalo = false, hideLight = false;
  // Hang-up
  int hangRange = 1;       // 1 the whole map, 2 nearby
  int hangUseSkills = 15;  // a bit for each of the four skills
  bool autoUseXPSKill = true, autoAcceptTeam = false, autoRevival = false;
  // Invitations
  bool receiveZazenApply = true, autoAcceptZazenApply = true, autoAcceptSunApply = true;
  int autoDrugApply = 4;  // medicine at 30% life for 1, 90% for 2, 60% for 3, never for 4

  /// What the server keeps, as JSON: only what differs from the defaults.
  std::string encode() const;
  /// Takes over what the text holds. Nothing happens for a text that is no such JSON.
  void decode(std::string_view text);
  /// The same, but what the text lacks gets its default, so that nothing is left from before.
  void receive(std::string_view text);
  /// The change code: which kinds of keys differ. It is 0 when both are equal.
  int equal(const SettingData& other) const;
  std::set<std::string, std::less<>> changedShieldKeys(const SettingData& other) const;
  bool operator==(const SettingData&) const = default;
};

namespace SettingConfig {

inline constexpr int MAX_PLAYER_DISPLAY = 60;

enum class Kind { Base = 1, Shield, HangUp, Other, Medicine };
struct Row {
  const char* c;  // the name on the device
  int s;          // the name at the server; 0: stays on the device
  Kind kind;
  std::variant<bool SettingData::*, int SettingData::*> value;
  int least = 0, most = 0;  // of a number
};
extern const std::span<const Row> KEY_LIST;

}  // namespace SettingConfig

class SettingCache {
 public:
  SettingData server;  // in force
  SettingData native;  // being edited
  bool advanceShield = false;

  bool isSwitchAccount() const { return switchAccount_; }
  void setSwitchAccount(bool on) { switchAccount_ = on; }
  /// The change code of the edits.
  int checkChanged() const { return native.equal(server); }
  bool checkChangedByKey(std::string_view ckey) const;
  void setNative2Server() { native = server; }  // discards the edits
  void setServer2Native() { server = native; }  // accepts them
  /// Forgets what the server keeps. The settings of the device stay.
  void clear();

  /// Reads what the device keeps into both copies.
  void load();
  /// Writes the edited keys that the device keeps to disk, which puts them in force.
  void store();

 private:
  bool switchAccount_ = false;
};

namespace Cache {
SettingCache& settingCache();
}
