// The base of widgets that keep their children in an inner node.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// Forwards adding, removing and finding children to the inner node, which is the widget's real child.
template <class Base>
class Container : public Base {
 public:
  explicit Container(Node::Ptr inner) : inner_(std::move(inner)) {}

  using Base::addChild;
  void addChild(const Node::Ptr& child, std::int64_t z, std::int64_t tag) override {
    inner_->addChild(child, z, tag);
  }
  void removeChild(const Node::Ptr& child, bool cleanup = true) override {
    inner_->removeChild(child, cleanup);
  }
  void removeAllChildren(bool cleanup = true) override { inner_->removeAllChildren(cleanup); }
  std::vector<Node::Ptr> getChildren() const override { return inner_->getChildren(); }
  Node::Ptr getChildByTag(std::int64_t tag) const override { return inner_->getChildByTag(tag); }
  Node::Ptr getChildByName(std::string_view name) const override { return inner_->getChildByName(name); }

  const Node::Ptr& getInnerContainer() const { return inner_; }

 protected:
  const Node::Ptr inner_;
};

}  // namespace pv
