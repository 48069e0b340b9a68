#pragma once

#include <optional>
#include <vector>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Skill/SkillCache.h"

class SkillPracticeView;

/// The content of the skill window: the six slots of a column above the list of learned skills. The player
/// drags skills into, between and out of the slots. It raises the requests, and is redrawn when the server
/// has answered. Slots are numbered 1 to 6 here.
class SkillLyaerView : public Component {
 public:
  SkillLyaerView();

  /// Rebuilds the list on its current tab.
  void setSkillLayerDownView();
  /// After a change of one skill: the list, the levels in the slots, and the practice view.
  void updataSkillLayer();
  void updataSkillcolumnInfo(int columnId);

 private:
  /// A finger on a skill's icon.
  struct Drag {
    int uid = 0;
    int slot = 0;  // where it comes from; 0: the list
    pv::Node::Ptr icon = {};
    pv::Node::Ptr copy = {};  // follows the finger
    bool hasMoved = false;
  };
  struct Item {
    int uid = 0;
    Layout row;
  };
  enum class Order { byGrade, byLevel };

  void setUp() override;
  void addTabs();
  void selectSubTab(SkillTab tab);
  void updataSkillProper();
  void showColumn(int columnId);
  void showTab(SkillTab tab);
  void switchOrder();
  void fillItem(const Layout& row, const LearnedSkill& skill);
  bool isEquipped(int uid) const;
  void showEquippedMarks();

  Layout slotFrame(int slot) const;
  std::optional<int> slotAt(pv::Point onScreen) const;
  void highlightSlotsFor(int uid);
  void hideHighlights();

  void openPracticeView(int uid);
  void updataPracticeView();

  bool canDrag(int uid, int slot) const;
  void makeDraggable(const pv::Node::Ptr& icon, int uid, int slot);
  void beginDrag(Drag drag, pv::Point finger);
  void moveDrag(pv::Point finger);
  void drop(pv::Point finger);
  // Both return whether a load was asked for; the highlights then stay until the answer.
  bool dropFromList(int uid, pv::Point finger);
  bool dropFromSlot(int uid, int slot, pv::Point finger);
  void cancelDrag();
  void putIconBack();
  void load(int uid, int slot) const;

  int columnId_ = 0;
  SkillTab tab_ = SkillTab::all;
  Order order_ = Order::byGrade;
  std::vector<Item> items_;
  std::shared_ptr<SkillPracticeView> practiceView_;
  std::optional<Drag> drag_;
  // They expire when the server has dealt with the last request of their kind.
  std::weak_ptr<void> slots_;  // changes of the column, and moves from slot to slot
  std::weak_ptr<void> loads_;  // from the list, and what was taken out
};
