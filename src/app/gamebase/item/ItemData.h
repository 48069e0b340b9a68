#pragma once

#include <memory>
#include <optional>
#include <string>

#include "app/managers/ToolTipTypes.h"
#include "config/Items.h"
#include "engine/files/Json.h"
#include "schema/remote/gamepublic.h"

/// The marks that a cell shows for an item with stages. 0 means none.
struct StageInfo {
  int stage = 0;
  int stageLevel = 0;  // of a rune, in place of the stage
  int level = 0;
  int strengthen = 0;
  int star = 0;

  bool operator==(const StageInfo&) const = default;
};

/// One item or stack wherever the game shows it: the server's record, its row of the table, and the record's
/// JSON extras. It is a value, so a copy is independent. An unknown code gives an item without a name.
///
/// Component equipment (of mounts, pet lights and fashion) has its stage, colour and stars in the extras.
class ItemData {
 public:
  struct Options {
    std::optional<int> posIndex = {};         // its slot in a bag
    std::optional<ToolTipType> tipType = {};  // default: by the kind of item
    bool isSuitAttr = false;                  // tooltips show the attributes of its set
  };

  /// An amount of 0 shows no number.
  explicit ItemData(int itemCode, std::int64_t amount = 0);
  explicit ItemData(Proto::Public::SPlayerItem record) { setData(std::move(record)); }
  ItemData(Proto::Public::SPlayerItem record, const Options& options);
  /// A copy of the record alone, without the options.
  ItemData clone() const { return ItemData(record_); }

  // The record
  void setData(Proto::Public::SPlayerItem record);
  const Proto::Public::SPlayerItem& getData() const { return record_; }
  const std::string& getUid() const { return record_.uid; }
  int getItemCode() const { return record_.itemCode; }
  int getItemAmount() const { return record_.itemAmount; }
  /// Clamps to what the record can hold.
  void setItemAmount(std::int64_t amount);
  int getPosType() const { return record_.posType; }  // `EPlayerItemPosType`
  void setPosType(int posType) { record_.posType = posType; }
  std::optional<int> getPosIndex() const { return options_.posIndex; }
  void setPosIndex(std::optional<int> index) { options_.posIndex = index; }
  bool getIsSuitAttr() const { return options_.isSuitAttr; }
  void setIsSuitAttr(bool on) { options_.isSuitAttr = on; }

  // The extras
  /// Decoded on first use; an empty record if there are none or they are not JSON.
  const pv::Json& getItemExInfo() const;
  void setItemExInfo(pv::Json extras) { extras_ = std::move(extras); }
  std::optional<int> getExNumber(std::string_view key) const { return toExNumber(getItemExInfo()[key]); }
  /// Numbers in the extras may also come as text.
  static std::optional<int> toExNumber(const pv::Json& value);

  // The row
  bool isKnown() const { return row_ != nullptr; }
  /// An empty row for an unknown item.
  const ItemRow& getItemInfo() const;
  // These four are -1 for an unknown item.
  int getCategory() const { return row_ ? row_->category : -1; }
  int getType() const { return row_ ? row_->type : -1; }
  int getCodeUnbind() const { return row_ ? row_->id : -1; }
  int getEffect() const { return row_ ? row_->effect : -1; }
  int getUseLevel() const { return getItemInfo().level; }
  int getItemLevel() const { return getItemInfo().stage; }
  int getExistTime() const { return getItemInfo().existTime; }

  // Display
  /// Component equipment names its stage, and with `isGiftBag` its stars too.
  std::string getName(bool isGiftBag = false) const;
  /// The quality, 1 (white) to 7 (gold).
  int getColor() const;
  std::string getQualityNameColor() const;  // for markup
  pv::Color getNameColor() const;
  /// What the player needs to use it, as a line of text.
  std::string getUseLimit() const;
  // These two are 0 unless it is component equipment.
  int getStar() const;
  int getLevel() const;  // the stage, from 1
  bool isStageType() const;
  std::optional<StageInfo> getStageInfo() const;
  enum class Compare { withWorn, never };
  ToolTipType getTipType(Compare compare = Compare::withWorn) const;

  // Rules
  bool isBind() const;
  /// Overrides the row's flag, for this item only.
  void setBindState(bool bound) { bound_ = bound; }
  bool isSameItem(const ItemData& other) const;
  bool isCanDress() const;
  /// Equal for items whose amounts may be added up.
  std::string getPrimaryKey() const;
  int toDressPos() const;  // `EDressPos`
  /// Whether opening this gift bag costs something.
  bool checkIsSpend() const;
  /// Whether it can be used at once and for free.
  bool isUseOneKey() const;

  /// Seconds until it may be opened; 0 or less once it may.
  std::int64_t getOpenUseLeftTime() const;
  /// Seconds until it expires, at least 0. Its time counts from the start of the day on which it was made.
  std::int64_t getItemLeftEffectTime() const;

 private:
  Proto::Public::SPlayerItem record_;
  const ItemRow* row_ = nullptr;
  mutable std::optional<pv::Json> extras_;
  std::optional<bool> bound_;
  Options options_;
};
