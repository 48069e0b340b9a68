/*
 * Edits the metrics of a bitmap font and tries them out before they replace the original. The
 * fields write the path, the shifts and the sample texts into the editor; `preview` loads the font
 * if the path was touched, saves a changed copy under a fresh name and shows the texts in it.
 * `overwrite` saves the same metrics over the font itself and is refused until a preview has
 * loaded the current path. `exited` removes the temporary files.
 */
#include <filesystem>

#include "app/common/Debug.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TextArea.h"
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Test/OtherTests/FntMetrics.h"
#include "app/modules/Test/OtherTests/OtherTests.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/draw/Stats.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"

using namespace pv;

namespace OtherTests {
namespace {

constexpr const char* PICTURE = "tmp.png";

/// Fonts are cached by path, so each preview is a new file.
struct Previews {
  // Lives in the module's state and not in the editor: a count that began again with each visit
  // would reuse names that the font cache knows.
  int count = 0;
  std::string file() const { return "tmp.fnt" + std::to_string(count); }
};
Previews& previews() { return moduleState<Previews>(); }

/// Adjusts the metrics of a bitmap font, shows the result, and writes it over the font.
class Editor : public UITests::Gallery {
 public:
  void build() override {
    // The base sets up the gallery first; the frames added below need it.
    Gallery::build();
    showStats(true);
    addPath();
    addShifts();
    addTexts();
    stage_ = frame("", 260);
    const auto actions = frame("", 60);
    actions->addChild(newButton(0, "确  定", [this] { preview(); }));
    actions->addChild(newButton(1, "覆  盖", [this] { overwrite(); }));
  }

 private:
  void exited() override {
    Gallery::exited();
    // Just the latest preview is left to remove, as each preview deletes the one before it.
    EngineUtil::remove(previews().file());
    EngineUtil::remove(PICTURE);
  }

  static Node::Ptr newButton(int place, const char* text, std::function<void()> onClick) {
    return PVUI::newButton({.x = column(place, 2),
                            .y = 30,
                            .width = 140,
                            .height = 50,
                            .text = text,
                            .onClick = std::move(onClick)});
  }

  static void addField(Node& frame, double x, double y, double width, const std::string& name,
                       const std::string& text, std::function<void(PVUI::TextInput&)> onFocusOut) {
    frame.addChild(PVUI::newLabel({.x = x,
                                   .y = y,
                                   .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                   .text = name + " :  ",
                                   .style = {.size = 18}}));
    const auto input = PVUI::newTextInput({.x = x,
                                           .y = y,
                                           .width = width,
                                           .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                           .text = text,
                                           .onFocusOut = std::move(onFocusOut)});
    input->setName(name);
    frame.addChild(input);
  }

  void addPath() {
    // Runs when the field loses the focus, even if the text is the same. The font isn't read here;
    // the flag makes the next preview load it and blocks overwriting until then.
    addField(*frame("", 50), 110, 25, 560, "fntPath", fntPath_, [this](PVUI::TextInput& input) {
      fntPath_ = input.getString();
      pathChanged_ = true;
    });
  }

  void addShifts() {
    const std::pair<const char*, double FntMetrics::*> shifts[] = {
        {"offsetXChange", &FntMetrics::offsetXChange},   {"offsetYChange", &FntMetrics::offsetYChange},
        {"widthChange", &FntMetrics::widthChange},       {"heightChange", &FntMetrics::heightChange},
        {"advanceXChange", &FntMetrics::advanceXChange}, {"lineHeightChange", &FntMetrics::lineHeightChange}};
    const auto frame = this->frame("", 160);
    int i = 0;
    for (const auto& [name, shift] : shifts) {
      // Two to a row: the x is 190 or 530, the y 135, 80 or 25. The fourth shift, i = 3, lands at
      // (530, 80).
      addField(*frame, 190 + 340 * (i % 2), 135 - 55 * (i / 2), 120, name, "0",
               [this, shift](PVUI::TextInput& input) {
                 // Text that is no number puts "0" back into the field, so the field and the
                 // stored shift agree.
                 const auto number = StringUtil::Argument(input.getString()).toNumber();
                 if (!number) input.setString("0");
                 metrics_.*shift = number.value_or(0);
               });
      ++i;
    }
  }

  void addTexts() {
    const auto frame = this->frame("", 60);
    for (int i = 0; i < 2; ++i) {
      const auto area = PVUI::newTextArea(
          {.x = column(i, 2),
           .y = 30,
           .width = 300,
           .height = 50,
           .onChange = [this, i](PVUI::TextArea& field, TextField::Event) { texts_[i] = field.getText(); }});
      area->setName("text" + std::to_string(i + 1));
      frame->addChild(area);
    }
  }

  /// Each preview copies it, since it goes when the page is left.
  void copyPicture() {
    EngineUtil::remove(PICTURE);  // of another font, if this one has none
    // The picture is expected beside the font under the same name: "a/b.fnt" leads to "a/b.png".
    EngineUtil::copy(std::filesystem::path(fntPath_).replace_extension(".png").string(), PICTURE);
    // The name of the copy never changes, so without a reload the texture of the previous font
    // could still be shown.
    TextureManager::reload(EngineUtil::writablePath(PICTURE));
  }

  void preview() {
    // Loads once for each change of the path; further previews work on the metrics already in
    // memory.
    if (std::exchange(pathChanged_, false)) metrics_.loadContent(fntPath_);
    copyPicture();
    // The old file must go before the count moves on, since its name comes from the count:
    // "tmp.fnt1" is deleted, then "tmp.fnt2" is written.
    EngineUtil::remove(previews().file());
    ++previews().count;
    const std::string font = EngineUtil::writablePath(previews().file());
    metrics_.saveContent(font, true);
    removeNode(label_);
    label_ = PVUI::newBMFontLabel({.x = WIDTH / 2,
                                   .y = 130,
                                   .width = 400,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = texts_[1].empty() ? texts_[0] : texts_[0] + "\n" + texts_[1],
                                   .style = {.font = font}});
    label_->setName("preview");
    Debug::debugUI(label_);
    stage_->addChild(label_);
  }

  void overwrite() {
    // What is loaded may still be another font.
    if (pathChanged_) return Log::line("ERROR fntPath is not exist");
    // Shifts typed since the last preview are written too, because their fields change `metrics_`
    // directly.
    metrics_.saveContent(EngineUtil::fullPath(fntPath_), false);
  }

  FntMetrics metrics_;
  std::string fntPath_ = settings().FNT_PATH, texts_[2];
  // Starts as true, so the first preview loads the font from the settings.
  bool pathChanged_ = true;
  Node::Ptr stage_;
  std::shared_ptr<PVUI::Label> label_;
};

}  // namespace

Node::Ptr FntEditor() { return make<Editor>(); }

}  // namespace OtherTests
