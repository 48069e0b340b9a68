#pragma once

#include "GameTest.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/managers/ToolTipManager.h"

/// Shows tooltips, reads their texts, and notes the events that their buttons send.
class ToolTipTest : public GameTest {
 protected:
  /// Enters the game, and notes `PUBLIC_OPEN_MODULE` from then on: "pet:3", or "equipment:#2" for a
  /// `selectedIndex`.
  void enter() { enter(role()); }
  void enter(standin::Role& played);

  /// Returns when the tooltip has its full size.
  void show(ToolTipType tipType, const std::any& input);
  static bool isShown();

  /// The visible texts below a node, joined by blanks.
  std::string textsOf(std::string_view path) const;
  std::string head() const { return textsOf("headNode"); }
  std::string content() const { return textsOf("scrollView"); }
  std::string buttons() const { return textsOf("funNode"); }

  /// `text` describes the payload for `heard`.
  template <class Payload, class Describe>
  void note(const Event<Payload>& event, Describe text) {
    OnStage::listen(*ear_, event, [this, text](const Payload& payload) {
      heard_ += (heard_.empty() ? "" : ", ") + std::string(text(payload));
    });
  }
  /// The events since the last call.
  std::string heard() { return std::exchange(heard_, ""); }

 private:
  pv::Node::Ptr ear_ = pv::make<pv::Node>();
  std::string heard_;
};
