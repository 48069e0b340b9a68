#pragma once

#include "app/modules/Copy/PassPanel.h"
#include "schema/binary/fuben.h"

/// How a kind of dungeon shows its results.
struct CopyResultData {
  struct Row {
    std::function<pv::Node::Ptr()> creator;  // places its node on the plate
    int zorder = 0;
  };
  using Rows = std::vector<Row>;

  std::function<Rows(const Protos::ServerSendFubenResult&)> getCustomNodeData = {};
  bool isNoAutoHide = false;   // a tap does not close it
  bool isWindowLayer = false;  // else the top layer
};

/// A result panel whose rows a kind of dungeon supplies.
class CopyResultCustomView : public PassPanel {
 public:
  static constexpr double passBgCenterX = PLATE.width / 2, passBgCenterY = PLATE.height / 2;

  /// Opens the panel, or refills the open one, which keeps its own `data`.
  static void showResult(const Protos::ServerSendFubenResult& info,
                         std::shared_ptr<const CopyResultData> data);
  static void close();

  // Ready rows for `getCustomNodeData`.
  static void newCopyNameData(const Protos::ServerSendFubenResult& info, CopyResultData::Rows& rows);
  static void newPassCopyTimeData(const Protos::ServerSendFubenResult& info, CopyResultData::Rows& rows);
  static void newCopyReward(const Protos::ServerSendFubenResult& info, CopyResultData::Rows& rows);

  explicit CopyResultCustomView(std::shared_ptr<const CopyResultData> data) : data_(std::move(data)) {}
  void updateByInfo(const Protos::ServerSendFubenResult& info);

 private:
  void fill() override;
  void onMaskTapped() override;
  void entered() override;
  void exited() override;

  std::shared_ptr<const CopyResultData> data_;
  Ptr rows_ = pv::make<pv::Node>();
};
