#pragma once

#include "app/modules/Copy/PassPanel.h"
#include "schema/binary/fuben.h"

/// The score of a run: its records, experience, gold and items. A tap closes it.
class CopyResultView : public PassPanel {
 public:
  /// Opens the panel in the top layer, or updates the one that is open.
  static void showResult(const Protos::ServerSendFubenResult& info);
  /// Removes the open panel, without what follows a tap.
  static void close();

  void updateByInfo(const Protos::ServerSendFubenResult& info);

 private:
  void fill() override;
  void onMaskTapped() override;
  void entered() override;
  void exited() override;
  void showTowerButton();
  void showLines(const Protos::ServerSendFubenResult& info);

  bool isElite_ = false, hasTowerButton_ = false;
};
