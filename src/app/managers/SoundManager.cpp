/*
 * Plays one piece of music and several sounds through the audio engine, and remembers their ids,
 * volumes and pauses. Keys are turned into paths before playing. Volumes are stored as the player
 * set them and scaled only on the way to the engine, so muting doesn't lose them. A sound's id is
 * in the map from its start until it finishes or is stopped, and functions that take an id ignore
 * one that isn't there.
 */
#include "app/managers/SoundManager.h"

#include <map>

#include "app/common/Debug.h"
#include "config/Sounds.h"
#include "engine/audio/AudioEngine.h"
#include "engine/core/Runtime.h"
#include "engine/files/EngineUtil.h"

namespace SoundManager {
namespace {

using namespace pv::AudioEngine;

struct State {
  bool silence = false;
  double musicVolume = 100, soundVolume = 100;
  int music = INVALID_AUDIO_ID;
  std::string musicPath;
  std::map<int, bool> sounds;  // by id: whether it was paused by itself

  /// The volume from 0 to 1, as the engine takes it.
  double heard(double volume) const { return silence ? 0 : volume / 100; }
  void apply() const {
    // A music volume of 50 reaches the engine as 0.5, or as 0 while muted; the stored 50 doesn't
    // change.
    setVolume(music, heard(musicVolume));
    for (const auto& [sound, isPaused] : sounds) setVolume(sound, heard(soundVolume));
  }
  bool hasMusic() const { return music != INVALID_AUDIO_ID; }
};

State& state() { return pv::moduleState<State>(); }

std::string pathOf(std::string_view key) {
  const std::string file = Sounds::get(key);
  // An unknown key skips the lookup, as there is no file name to complete, and is reported below
  // like any other empty path.
  std::string path = file.empty() ? file : EngineUtil::fullPath(file);
  if (path.empty()) print("Error! The key", key, "is not exist!");
  return path;
}

void change(double& volume, double value) {
  // `std::clamp` would let NaN through, since every comparison with it is false. Other values are
  // limited: 130 becomes 100.
  if (std::isnan(value)) return;
  volume = std::clamp(value, 0.0, 100.0);
  // `volume` refers to a field of the state, so the new value has to be stored before this call
  // passes it on.
  state().apply();
}

}  // namespace

int playMusic(std::string_view musicKey, std::function<void(bool)> loadCall) {
  const std::string path = pathOf(musicKey);
  return path.empty() ? INVALID_AUDIO_ID : playCustomMusic(path, std::move(loadCall));
}

int playCustomMusic(const std::string& filePath, std::function<void(bool)> callback) {
  State& now = state();
  if (now.hasMusic()) {
    // Compares paths, so another key for the same file also lets the music continue. `callback`
    // isn't called then.
    if (now.musicPath == filePath) return now.music;
    // Copied first, because `stopMusic` clears the path that `uncache` needs.
    const std::string old = now.musicPath;
    stopMusic();
    uncache(old);
  }
  if (callback) preload({.file = filePath, .track = true}, std::move(callback));
  now.music = play({.file = filePath, .loop = true, .volume = now.heard(now.musicVolume), .track = true});
  // Recorded only on success, so that the path is empty whenever there is no music and a failed
  // file is tried again next time.
  if (now.hasMusic()) now.musicPath = filePath;
  return now.music;
}

bool stopMusic() {
  State& now = state();
  if (!now.hasMusic()) return false;
  stop(std::exchange(now.music, INVALID_AUDIO_ID));
  now.musicPath.clear();
  return true;
}

bool pauseMusic() {
  pause(state().music);
  return state().hasMusic();
}
bool resumeMusic() {
  resume(state().music);
  return state().hasMusic();
}
bool restartMusic() {
  setCurrentTime(state().music, 0);
  // Moving to the start doesn't end a pause, so the music is resumed as well.
  resume(state().music);
  return state().hasMusic();
}

bool setMusicCurrentTime(double seconds) {
  const double length = getMusicDuration();
  if (length <= 0) return false;
  // In a piece of 180 seconds, 200 becomes 180 and -5 becomes 0.
  setCurrentTime(state().music, std::clamp(seconds, 0.0, length));
  return true;
}

double getMusicDuration() { return duration(state().music); }
double getMusicCurrentTime() { return currentTime(state().music); }
double getMusicVolume() { return state().musicVolume; }
void setMusicVolume(double value) { change(state().musicVolume, value); }

int playSound(std::string_view soundKey, bool isLoop) {
  const std::string path = pathOf(soundKey);
  const double volume = state().heard(state().soundVolume);
  // A sound requested at volume 0 is dropped, not played silently: a loop asked for while muted
  // won't be heard after unmuting.
  if (path.empty() || volume <= 0) return INVALID_AUDIO_ID;
  const int id = play({.file = path, .loop = isLoop, .volume = volume});
  if (id == INVALID_AUDIO_ID) return id;
  state().sounds[id] = false;
  // Removes the id once the sound ends by itself, so the map holds only sounds that can still be
  // controlled.
  setFinishCallback(id, [id] { state().sounds.erase(id); });
  return id;
}

void stopSound(int soundId) {
  if (state().sounds.erase(soundId) > 0) stop(soundId);
}
void pauseSound(int soundId) {
  const auto sound = state().sounds.find(soundId);
  if (sound == state().sounds.end()) return;
  sound->second = true;
  pause(soundId);
}
bool resumeSound(int soundId) {
  const auto sound = state().sounds.find(soundId);
  if (sound == state().sounds.end()) return false;
  sound->second = false;
  resume(soundId);
  return true;
}
void stopSounds() {
  // Empties the map before the loop, so that a finish callback that erases an id can't disturb the
  // iteration.
  for (const auto& [sound, isPaused] : std::exchange(state().sounds, {})) stop(sound);
}
void pauseSounds() {
  // Leaves the flags alone. If sound 5 was paused by `pauseSound`, it stays paused after
  // `pauseSounds` and `resumeSounds`, while the others go on.
  for (const auto& [sound, isPaused] : state().sounds) pause(sound);
}
void resumeSounds() {
  for (const auto& [sound, isPaused] : state().sounds)
    if (!isPaused) resume(sound);
}
double getSoundVolume() { return state().soundVolume; }
void setSoundVolume(double value) { change(state().soundVolume, value); }

bool getIsSilence() { return state().silence; }

void setIsSilence(bool value) {
  if (std::exchange(state().silence, value) != value) state().apply();
}

bool setMaxNumSounds(int num) {
  if (num < 1 || num > 23) return false;
  // One more instance than sounds, for the music: 23 sounds need 24.
  setMaxInstances(num + 1);
  return true;
}

void stopAll() {
  // The full name is needed: a plain `stopAll` would call this function again without end. The ids
  // are forgotten afterwards, but volumes and muting stay.
  pv::AudioEngine::stopAll();
  state().music = INVALID_AUDIO_ID;
  state().musicPath.clear();
  state().sounds.clear();
}
void pauseAll() { pv::AudioEngine::pauseAll(); }
void resumeAll() { pv::AudioEngine::resumeAll(); }

}  // namespace SoundManager
