// Pages behind a tab bar: one is shown at a time, and each is built when it is first asked for.
#pragma once

#include <vector>

#include "app/gamebase/pvui/basic/TabBar.h"

namespace PVUI {

struct LayerData {
  std::variant<Text, TabBarParams::Nodes> data = "";  // the caption of its tab, or its faces
  std::function<pv::Node::Ptr()> creator = {};        // gives the page, never null
  std::string layerKey = {};
};

/// Pages count from 1. The one that goes is only detached: it comes back as it was.
class LayerStack : public pv::Node {
 public:
  explicit LayerStack(std::vector<LayerData> layers);

  /// The captions, for the tab bar.
  std::vector<Text> toDataProvider() const;
  /// The tab bar's `barNode`, for layers whose `data` holds faces. Their captions are empty.
  std::vector<TabBarParams::Nodes> toBarNode() const;
  const LayerData& getLayerDataAtIndex(int index) const { return at(index).data; }
  int getSelectedIndex() const { return selected_; }  // 0: none yet
  Ptr getSelectedLayer() const { return getLayerAtIndex(selected_); }
  /// Null until the page is built, and when there is no such page.
  Ptr getLayerAtIndex(int index) const;
  Ptr getLayerByKey(std::string_view key) const { return getLayerAtIndex(find(key)); }

  /// Beyond the ends it is the first or the last.
  void setSelectedIndex(int index);
  /// An unknown key changes nothing.
  void setSelectedIndexByKey(std::string_view key);
  /// Takes the place of a page; one that is shown is built anew at once, another only if it was not built
  /// yet.
  void updateLayerData(int layerIndex, LayerData layerData);
  /// Puts a page before that one. At the selected place it is shown instead of the page there, which goes.
  void insertLayerData(int layerIndex, LayerData layerData);

 protected:
  void cleanedUp() override;

 private:
  struct Layer {
    LayerData data;
    Ptr node = {};
  };
  const Layer& at(int index) const { return layers_.at(static_cast<std::size_t>(index - 1)); }
  Layer& at(int index) { return layers_.at(static_cast<std::size_t>(index - 1)); }
  int find(std::string_view key) const;
  void show(int index, const char* caller);

  std::vector<Layer> layers_;
  int selected_ = 0;
};

struct LayerStackParams {
  double x = 0, y = 0;
  std::vector<LayerData> layers;
};
std::shared_ptr<LayerStack> newLayerStack(const LayerStackParams& params);

}  // namespace PVUI
