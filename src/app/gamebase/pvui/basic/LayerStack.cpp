/*
 * Keeps a list of pages, builds each from its creator when it is first shown, and has at most one
 * attached as the selected page. Selecting detaches the old page without clean-up and attaches the
 * new one, so hidden pages survive. Changes to the list keep the selection in step, and the final
 * clean-up drops the built pages. Creators may call back into the stack, which decides the order
 * of steps when a page is shown.
 */
#include "app/gamebase/pvui/basic/LayerStack.h"

using namespace pv;

namespace PVUI {

LayerStack::LayerStack(std::vector<LayerData> layers) {
  for (LayerData& data : layers) layers_.push_back({std::move(data)});
}

// Layers without a caption get an empty one, so that tab numbers and page numbers stay equal.
std::vector<Text> LayerStack::toDataProvider() const {
  std::vector<Text> captions;
  for (const Layer& layer : layers_) {
    const auto* caption = std::get_if<Text>(&layer.data.data);
    captions.push_back(caption ? *caption : Text(""));
  }
  return captions;
}

std::vector<TabBarParams::Nodes> LayerStack::toBarNode() const {
  std::vector<TabBarParams::Nodes> tabs;
  for (const Layer& layer : layers_) {
    const auto* faces = std::get_if<TabBarParams::Nodes>(&layer.data.data);
    tabs.push_back(faces ? *faces : TabBarParams::Nodes{});
  }
  return tabs;
}

// Returns a position from 1, or 0 if the key is unknown. Of equal keys the first wins.
int LayerStack::find(std::string_view key) const {
  const auto found = std::find_if(layers_.begin(), layers_.end(),
                                  [&](const Layer& layer) { return layer.data.layerKey == key; });
  return found == layers_.end() ? 0 : static_cast<int>(found - layers_.begin()) + 1;
}

Node::Ptr LayerStack::getLayerAtIndex(int index) const {
  return index >= 1 && index <= std::ssize(layers_) ? at(index).node : nullptr;
}

void LayerStack::setSelectedIndex(int index) {
  // With three layers, 9 becomes 3 and -2 becomes 1. An empty stack gives 0, which the next line
  // turns away.
  index = std::min(std::max(index, 1), static_cast<int>(layers_.size()));
  if (index == 0 || index == selected_) return;
  if (const Ptr gone = getSelectedLayer()) removeChild(gone, false);
  // Must be set before show, which compares it with its index once the creator has run.
  selected_ = index;
  show(index, "LayerStack.setSelectedIndex");
}

void LayerStack::setSelectedIndexByKey(std::string_view key) {
  if (const int index = find(key)) setSelectedIndex(index);
}

void LayerStack::show(int index, const char* caller) {
  // Keeps the stack alive in case the creator releases it.
  const Ptr self = shared_from_this();
  if (!at(index).node) {
    // The creator is copied and the layer looked up again afterwards, because the creator may
    // change the list and so move or replace its own entry.
    const auto create = at(index).data.creator;
    Ptr node = create ? create() : nullptr;
    if (!node) throw Error(std::string("[PVUI] ") + caller + ": the creator must return a node");
    at(index).node = std::move(node);
  }
  // The creator may have selected another page.
  if (index == selected_) addChild(at(index).node);
}

void LayerStack::updateLayerData(int layerIndex, LayerData layerData) {
  if (layerIndex < 1 || layerIndex > static_cast<int>(layers_.size()))
    throw Error("[PVUI] LayerStack.updateLayerData layerIndex must >= 1 and <=#params.layers");
  Layer& layer = at(layerIndex);
  layer.data = std::move(layerData);
  // A hidden page that is already built stays as it is; only its data is new.
  if (layerIndex != selected_) return;
  removeNode(layer.node);
  show(layerIndex, "LayerStack.updateLayerData");
}

void LayerStack::insertLayerData(int layerIndex, LayerData layerData) {
  if (layerIndex < 1 || layerIndex > static_cast<int>(layers_.size()) + 1)
    throw Error("[PVUI] LayerStack.insertLayerData layerIndex must >= 1 and <=#params.layers+1");
  // The current page is given up here. It moves one place back and is built anew when it is next
  // selected.
  if (layerIndex == selected_) removeNode(at(selected_).node);
  layers_.insert(layers_.begin() + (layerIndex - 1), Layer{std::move(layerData)});
  if (layerIndex == selected_)
    show(layerIndex, "LayerStack.insertLayerData");
  else if (layerIndex < selected_)
    ++selected_;
}

void LayerStack::cleanedUp() {
  selected_ = 0;
  for (Layer& layer : layers_) {
    const Ptr page = std::exchange(layer.node, nullptr);
    if (!page) continue;
    // Pages that were put aside get their clean-up now; the one that is shown has had it.
    const bool shown = page->getParent() != nullptr;
    // A detached page is attached for a moment so that its removal can run the clean-up.
    if (!shown) addChild(page);
    page->removeFromParent(!shown);
  }
}

std::shared_ptr<LayerStack> newLayerStack(const LayerStackParams& params) {
  auto stack = make<LayerStack>(params.layers);
  stack->setPosition(params.x, params.y);
  return stack;
}

}  // namespace PVUI
