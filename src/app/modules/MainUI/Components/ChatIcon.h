#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/server/SystemParamDef.h"

class MainUIModule;

/// The list above the voice button, from which the player picks one of the other chat channels.
class ChatIcon : public Component {
 public:
  ChatIcon(MainUIModule& view, double downHeight);

  /// Lists all channels but this one, and tells the view.
  void setSelectVocie(Define::EChannelId selected);
  void setChatShow(bool show) { ui.setVisible("main_voice_select_bg", show); }

 private:
  void setUp() override;
  void pick(Define::EChannelId channel);
  void onLeaveGuild();

  MainUIModule& view_;
};
