/*
 * Shows how classes and their overrides work, first with plain classes and then with nodes.
 * `useMyClasses` writes its results to the log, while the gallery shows three generations of a
 * jumping node and two subclasses of the toolkit's button. In both families an override calls its
 * base version first and then adds its own step, so the effects add up with each generation.
 */
#include "app/common/Debug.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"

using namespace pv;
using UITests::randomNumber;

namespace OtherTests {
namespace {

// Plain classes write to the log.

class MyClass1 {
 public:
  explicit MyClass1(int index = 1) : index_(index) {}
  virtual ~MyClass1() = default;
  virtual void doSomething() { print("MyClass1", index_); }
  virtual void setIndex(int index) { index_ = index; }

 private:
  int index_;
};

class MyClass2 : public MyClass1 {
 public:
  MyClass2() : MyClass1(2) {}
  void doSomething() override {
    // The qualified call runs the base version; a plain `doSomething()` would call itself without
    // end.
    MyClass1::doSomething();
    print("MyClass2");
  }
};

class MyClass3 : public MyClass2 {
 public:
  void doSomething() override {
    MyClass2::doSomething();
    print("MyClass3");
  }
};

void useMyClasses() {
  MyClass1 first;
  MyClass2 second;
  MyClass3 third;
  // `MyClass3` doesn't override this, so it changes the index that `MyClass2` set to 2.
  third.setIndex(100);
  // The calls go through base pointers, yet each object runs its own version. The log gets 1 from
  // the first, 2 and "MyClass2" from the second, and 100, "MyClass2" and "MyClass3" from the
  // third.
  for (MyClass1* each : std::initializer_list<MyClass1*>{&first, &second, &third}) each->doSomething();
}

// Nodes are made by `make`, which calls `build`: a constructor can't call what a subclass overrides.

/// A node that jumps about when its button is tapped.
class NodeClass1 : public Node {
 public:
  NodeClass1(Point start, std::string caption) : start_(start), caption_(std::move(caption)) {}
  void build() override {
    setPosition(start_);
    // The callback calls the virtual `onClick`, so a tap reaches the version of the subclass.
    addChild(PVUI::newButton({.width = 180, .text = caption_, .onClick = [this] { onClick(); }}), 10);
    showPicture("default_normal");
  }

 protected:
  void showPicture(const char* skin) {
    // The old picture goes first, so a node has one at a time although `NodeClass2` shows two in
    // turn while it is built.
    removeNode(picture_);
    picture_ = PVUI::newSprite({.y = 100, .src = ResManager::getUIRes(UIType::BUTTON, skin)});
    addChild(picture_);
  }
  // Counted from `start_` and not from the current position, so repeated taps can't carry the node
  // away. It never jumps above its start.
  virtual void onClick() { setPosition(start_ + Point(randomNumber(-100, 100), randomNumber(-100, 0))); }
  Node::Ptr picture_;

 private:
  const Point start_;
  const std::string caption_;
};

/// A subclass whose picture jumps, too.
class NodeClass2 : public NodeClass1 {
 public:
  using NodeClass1::NodeClass1;
  void build() override {
    // The base places the node and adds the button; without this call there would be nothing to
    // tap.
    NodeClass1::build();
    showPicture("default_disabled");
  }

 protected:
  void onClick() override {
    NodeClass1::onClick();
    // The position is relative to the node, so this jump comes on top of the node's own.
    picture_->setPosition(randomNumber(-100, 100), randomNumber(-100, 100));
  }
};

/// A subclass of that one, whose picture also changes its size.
class NodeClass3 : public NodeClass2 {
 public:
  using NodeClass2::NodeClass2;

 protected:
  void onClick() override {
    NodeClass2::onClick();
    // Whole numbers from 1 to 19 give scales from 0.1 to 1.9, never 0, which would hide the
    // picture.
    picture_->setScale(randomNumber(1, 19) / 10.0);
  }
};

/// A class of the toolkit, with parameters of its own.
class FuncClass1 : public PVUI::Button {
 public:
  explicit FuncClass1(const char* caption = "adsfasdfsadf") : Button({.width = 200, .text = caption}) {}
  void sayHello() { speed_ = 1000; }

 private:
  int speed_ = 0;
};

class FuncClass2 : public FuncClass1 {
 public:
  // The base is complete by the time the body runs, so its methods can be called here.
  FuncClass2() : FuncClass1("FuncClass2") { sayHello(); }
};

}  // namespace

Node::Ptr ClassTest() {
  useMyClasses();
  auto gallery = make<UITests::Gallery>();
  gallery->title("理解class和ccclass的使用");
  gallery->title("class例子请看log");
  const auto frame = gallery->frame("", 750);
  const auto place = [](int column) { return Point(UITests::Gallery::column(column, 3), 300); };
  frame->addChild(make<NodeClass1>(place(0), "我是按钮1"));
  frame->addChild(make<NodeClass2>(place(1), "我是按钮2"));
  frame->addChild(make<NodeClass3>(place(2), "我是按钮3"));
  double y = 640;
  // The two types differ, so each is turned into a `Node::Ptr` to share one list. The buttons
  // stand at 640 and 570.
  for (const Node::Ptr& button : {Node::Ptr(make<FuncClass1>()), Node::Ptr(make<FuncClass2>())}) {
    button->setPosition(UITests::Gallery::WIDTH / 2, y);
    frame->addChild(button);
    y -= 70;
  }
  return gallery;
}

}  // namespace OtherTests
