/*
 * Builds a page that drives SoundManager by hand: music, single sounds and volumes, with a slider
 * that follows and moves the playing position. Volumes are global, so the page snapshots them when
 * constructed, applies its own set on entering and puts the snapshot back on leaving. build()
 * creates the nodes that the tap handlers and the progress timer use, and the timer runs between
 * entered() and exited().
 */
#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Slider.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"

using namespace pv;

namespace OtherTests {
namespace {

constexpr int MUSIC = 1102001, SOUND = 1101001, INVALID = -1;

// A default-made object is a snapshot of the current settings, as its initialisers ask
// SoundManager.
struct Volumes {
  double music = SoundManager::getMusicVolume(), sound = SoundManager::getSoundVolume();
  bool silence = SoundManager::getIsSilence();

  void apply() const {
    SoundManager::setMusicVolume(music);
    SoundManager::setSoundVolume(sound);
    SoundManager::setIsSilence(silence);
  }
};

/// The gallery of sounds. Its settings hold only while it is on stage.
class SoundGallery : public UITests::Gallery {
 public:
  void build() override {
    Gallery::build();
    title("这是SoundManager测试");
    addMusic(*frame("", 440));
    addSounds(*frame("", 380));
    addVolumes(*frame("", 180));
  }

 private:
  using Note = std::shared_ptr<PVUI::Label>;
  using Action = std::function<void(PVUI::Label& note)>;

  // own_ keeps what the user set here, so coming back on stage restores the page's volumes and not
  // the global ones.
  void entered() override {
    Gallery::entered();
    own_.apply();
    SoundManager::stopMusic();
    timer_ = schedule([this] { showProgress(); }, 0);
  }
  void exited() override {
    Gallery::exited();
    timer_.stop();
    // exchange() forgets the handle along with stopping the sound, so a later stop can't act on it
    // again.
    SoundManager::stopSound(std::exchange(sound_, INVALID));
    saved_.apply();
  }

  static Note newNote(double x, double y, const std::string& text) {
    return PVUI::newLabel({.x = x,
                           .y = y,
                           .anchorPoint = PVUI::POINT_LEFT_CENTER,
                           .text = text,
                           .style = {.size = 20, .color = PVUI::COLOR_YELLOW}});
  }

  /// A button, and beside it what its last tap has done.
  static void addRow(Node& frame, double y, const char* text, const std::string& note, Action action) {
    // The handler holds the label itself, so an action can write to it without a member for every
    // row.
    const Note label = newNote(250, y, note);
    frame.addChild(PVUI::newButton(
        {.x = 110, .y = y, .width = 200, .height = 50, .text = text, .onClick = [label, action] {
           action(*label);
         }}));
    frame.addChild(label);
  }

  void addMusic(Node& frame) {
    status_ = PVUI::newLabel({.x = WIDTH / 2,
                              .y = 410,
                              .anchorPoint = PVUI::POINT_CENTER,
                              .text = "音效音乐测试",
                              .style = {.size = 30}});
    frame.addChild(status_);
    const auto playing = [this] { status_->setText("背景音乐播放中..."); };
    addRow(frame, 350, "playMusic", "1102001.mp3", [playing](PVUI::Label& note) {
      const bool started = SoundManager::playMusic(MUSIC) != INVALID;
      if (started) playing();
      note.setText(started ? "播放成功" : "播放失败，文件不存在");
    });
    addRow(frame, 290, "stopMusic", "", [this](PVUI::Label&) {
      SoundManager::stopMusic();
      status_->setText("背景音乐已停止");
    });
    addRow(frame, 230, "restartMusic", "", [playing](PVUI::Label& note) {
      const bool restarted = SoundManager::restartMusic();
      if (restarted) playing();
      note.setText(restarted ? "重播成功" : "重播失败，无正在播放音乐");
    });
    addRow(frame, 170, "pauseMusic", "", [this](PVUI::Label&) {
      SoundManager::pauseMusic();
      status_->setText("背景音乐暂停中...");
    });
    addRow(frame, 110, "resumeMusic", "", [playing](PVUI::Label&) {
      SoundManager::resumeMusic();
      playing();
    });
    progress_ = PVUI::newSlider(
        {.x = 180, .y = 40, .width = 340, .height = 20, .onChange = [this](PVUI::Slider&, int percent) {
           // showProgress() moves this slider too. Without the flag, a change reported then would
           // seek the music to where the slider stands, as a whole percent.
           if (following_) return;
           SoundManager::setMusicCurrentTime(percent / 100.0 * duration_);
           showPercent(percent);
         }});
    percent_ = newNote(380, 40, "");
    showPercent(0);
    frame.addChild(progress_);
    frame.addChild(percent_);
  }

  void addSounds(Node& frame) {
    // A new sound overwrites the handle, so stopSound and leaving the page reach the latest one.
    addRow(frame, 350, "playSound", "1101001.mp3",
           [this](PVUI::Label&) { sound_ = SoundManager::playSound(SOUND); });
    addRow(frame, 290, "stopSound", "", [this](PVUI::Label& note) {
      // Nothing was started or it was stopped already, so the note keeps the last handle.
      if (sound_ == INVALID) return;
      note.setText(std::to_string(sound_));
      SoundManager::stopSound(std::exchange(sound_, INVALID));
    });
    addRow(frame, 230, "stopSounds", "", [](PVUI::Label&) { SoundManager::stopSounds(); });
    addRow(frame, 170, "pauseSounds", "", [](PVUI::Label&) { SoundManager::pauseSounds(); });
    addRow(frame, 110, "resumeSounds", "", [](PVUI::Label&) { SoundManager::resumeSounds(); });
    // Asked anew on each tap: moving the volume slider doesn't refresh this row by itself.
    const auto volume = [] { return "Volume:" + numberText(SoundManager::getSoundVolume()); };
    addRow(frame, 50, "soundVolume", volume(), [volume](PVUI::Label& note) { note.setText(volume()); });
  }

  void addVolumes(Node& frame) {
    addVolume(frame, 150, "音乐音量:", own_.music, SoundManager::setMusicVolume);
    addVolume(frame, 90, "音效音量:", own_.sound, SoundManager::setSoundVolume);
    frame.addChild(PVUI::newCheckBox(
        {.x = 20, .y = 30, .selected = own_.silence, .text = "静音", .onChange = [this](CheckBox&, bool on) {
           own_.silence = on;
           SoundManager::setIsSilence(on);
         }}));
  }

  // `own` refers to a member of own_ and is captured by reference, so it must outlive the slider;
  // here the page holds both. The volume serves as the slider's percent without conversion.
  static void addVolume(Node& frame, double y, std::string caption, double& own, void (*set)(double)) {
    const Note label = newNote(0, y, caption + numberText(own));
    frame.addChild(label);
    frame.addChild(PVUI::newSlider({.x = 330,
                                    .y = y,
                                    .width = 260,
                                    .height = 20,
                                    .percent = own,
                                    .onChange = [=, &own](PVUI::Slider&, int percent) {
                                      own = percent;
                                      set(percent);
                                      label->setText(caption + numberText(percent));
                                    }}));
  }

  void showProgress() {
    // The duration is asked for again on each call until it is above zero and then kept. Until
    // then nothing is shown, which also keeps the division below from a zero.
    if (duration_ <= 0) duration_ = SoundManager::getMusicDuration();
    if (duration_ <= 0) return;
    const double percent = 100 * SoundManager::getMusicCurrentTime() / duration_;
    following_ = true;
    progress_->setPercent(percent);
    following_ = false;
    // The slider's handler returned early, so the label is updated here, with the fraction that
    // the handler's int would lose.
    showPercent(percent);
  }
  void showPercent(double percent) { percent_->setText(formatText("播放进度:%.2f%%", percent)); }

  const Volumes saved_;
  // Copies saved_, so it has to be declared after it: members are initialised in this order.
  Volumes own_ = saved_;
  int sound_ = INVALID;
  double duration_ = -1;    // not read yet
  bool following_ = false;  // the slider moves with the music
  Timer timer_;
  Note status_, percent_;
  std::shared_ptr<PVUI::Slider> progress_;
};

}  // namespace

Node::Ptr SoundManagerTest() { return make<SoundGallery>(); }

}  // namespace OtherTests
