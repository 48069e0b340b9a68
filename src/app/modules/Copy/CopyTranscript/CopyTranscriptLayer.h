#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "schema/binary/comm.h"

/// Shown after a first clear: its awards, and how much the hang-up rates have risen.
class CopyTranscriptLayer : public Screen {
 public:
  CopyTranscriptLayer();

 private:
  void setUp(const std::any& values) override;
  void _onRealViewDestroy() override;
  void showRates();
  void showAwardItem(const std::vector<Protos::CommAwardData>& awards);
};
