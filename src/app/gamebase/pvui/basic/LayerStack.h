// The pages behind a tab bar. One is shown at a time, and each is built on first use.
#pragma once

#include <vector>

#include "app/gamebase/pvui/basic/TabBar.h"

namespace PVUI {

struct LayerData {
  std::variant<Text, TabBarParams::Nodes> data = "";  // the caption of its tab, or its faces
  std::function<pv::Node::Ptr()> creator = {};        // creates the page; must not return null
  std::string layerKey = {};
};

/// Pages count from 1. A hidden page is only detached, so it keeps its state.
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

  /// The index is clamped.
  void setSelectedIndex(int index);
  /// An unknown key is ignored.
  void setSelectedIndexByKey(std::string_view key);
  /// Replaces a page. The visible page is rebuilt immediately; a hidden one is affected only if it has not
  /// been built yet.
  void updateLayerData(int layerIndex, LayerData layerData);
  /// Inserts a page before `layerIndex`. At the selected index the new page is shown in place of the current
  /// one.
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
