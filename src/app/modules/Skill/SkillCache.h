#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/gamedefine/server/SkillDef.h"
#include "schema/binary/comm.h"

/// A skill that the player, or a companion, has learned.
struct LearnedSkill {
  int uid = 0;
  std::int64_t exp = 0;
  int leftTime = 0;  // rounds of cool-down
  int stage = 0;     // of its breakthroughs, from 0
  int level = 0;
  int columnId = 0;  // also 0 when it is not mounted
  int soltId = 0;    // 1 to 6, one more than in messages; 0: not mounted

  // These fields come from the table; empty or 0 for a skill without a row.
  std::string name = {}, desc = {};
  int skillSchool = 0;
  int icon = 0;
  Define::ESkillMethodType skillClass = {};
  int cd = 0;
  int grade = 0;

  /// Fills the fields that come from the table.
  void readConfig();
  bool isMountedIn(int column) const { return soltId > 0 && columnId == column; }
};

/// A skill that a tutor teaches, with the player's level in it and what the next levels cost.
struct ConsultEntry {
  int skillId = 0;
  int level = 0, maxLevel = 0;
  std::string name;
  int skillSchool = 0;
  Define::ESkillMethodType skillClass = {};
  int cd = 0;
  std::string resultDesc;
  std::set<int> targetPos;
  Define::ESkillRleConsumeType consumeType = Define::ESkillRleConsumeType::srConsumeNull;
  std::int64_t consumeValue = 0;
  std::int64_t xuedianCount = 0;  // study points for the next level
  std::int64_t tenCount = 0;      // and for ten, as far as the tutor teaches
};

struct ConsultList {
  static constexpr std::int64_t MaxLilian = 100000;  // the top of the bar of study points

  int npcId = 0;
  std::int64_t curLilian = 0;
  std::vector<ConsultEntry> skillList;
};

/// The tabs of the skill window's list.
enum class SkillTab { all = 1, neiGong, qingGong, basic, subAll, dao, jian, quan, gun, qiMen };
enum class BookTab { books = 1, debris };

/// The player's martial arts as the server last reported them, and the slots that they are mounted in.
/// Pointers and references to rows last until the next message; keep the `uid` instead.
class SkillCache {
 public:
  /// Replaces all rows. They are unmounted until the next column reply.
  void setSkillData(const std::vector<Protos::CommSkillData>& list);
  /// Updates or appends one row.
  void updataSkillData(const Protos::CommSkillData& record);
  /// Mounts the skills of a column reply, and makes that column the current one. A skill that the reply
  /// leaves out keeps its slot, unless another has taken it.
  void setSkillSoltId(int columnId, const std::vector<std::uint32_t>& skillInfo);
  void setColumnIdByUid(int uid, int columnId, int slot);
  /// Moves the skill from either of two slots to the other, and into that column.
  void setSkillDataExchange(int slotA, int slotB, int uid, int columnId);

  const std::vector<LearnedSkill>& getSkillData() const { return skills_; }
  /// Null if it is not learned.
  const LearnedSkill* getSkillDataWithID(std::int64_t uid) const;
  /// 0 if it is not learned.
  int getSkillLevelByUid(std::int64_t uid) const;
  bool IsStudySkillByUid(const std::string& name) const;
  /// The inner powers.
  std::vector<LearnedSkill> getSkillXinFa() const { return getSkillDataSort(SkillTab::neiGong); }
  std::vector<LearnedSkill> getSkillDataSort(SkillTab tab) const;

  /// The column of the last reply, which a fight uses.
  int gtCurColumnID() const { return curSkillColumnId_; }
  /// The ids in the slots of a column as last reported; 0 for an empty one. A row knows only one of the
  /// columns that its skill is in.
  std::vector<std::uint32_t> getReportedColumn(int columnId) const;
  /// Column 0 includes the unmounted skills.
  std::vector<LearnedSkill> getColumnSkillList(int columnId) const;
  /// Null for an empty slot.
  const LearnedSkill* getSkillDataBySoltId(int slot, int columnId) const;
  /// The slot of a skill, in whichever column; 0 if it is not mounted, nothing if it is not learned.
  std::optional<int> getSkillSlotById(std::int64_t uid) const;
  /// Whether the skill may go into that slot of a message, 0 to 5.
  static bool setSkillPosByUid(int uid, int slotId);
  /// The cells that the skill strikes around a cell; none for a skill without a row.
  static std::set<int> getSkillAttackPos(int centerPos, int skillId);

  /// Nothing for a skill without a row.
  std::optional<ConsultEntry> getQingJiaoSkill(int skillId, int maxLevel) const;
  /// Nothing for an NPC that teaches nothing.
  std::optional<ConsultList> getQingjiaoSkillListWithNPC(int npcId) const;

  // The view of the secret books
  bool getBookView() const { return isBookViewOpen_; }
  void setSkillBookViewShow(bool open) { isBookViewOpen_ = open; }
  BookTab getBookViewType() const { return bookTab_; }
  void setBookViewType(BookTab tab) { bookTab_ = tab; }

  // Toggles of the main interface
  /// Whether the panel of function buttons is open.
  bool gethideBool() const { return hideBool_; }
  void sethideBool(bool value) { hideBool_ = value; }
  /// Whether the next tap on its button shows the list of channels.
  bool getChatBool() const { return chatBool_; }
  void setChatBool(bool value) { chatBool_ = value; }

 private:
  LearnedSkill* find(std::int64_t uid);

  std::vector<LearnedSkill> skills_;
  std::map<int, std::vector<std::uint32_t>> columns_;
  int curSkillColumnId_ = 0;
  bool isBookViewOpen_ = false;
  BookTab bookTab_ = BookTab::books;
  bool hideBool_ = false;
  bool chatBool_ = false;
};

namespace Cache {
SkillCache& skillCache();
}
