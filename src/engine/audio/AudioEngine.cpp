#include "engine/audio/AudioEngine.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <atomic>
#include <map>
#include <optional>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/files/EngineUtil.h"

namespace pv::AudioEngine {
namespace {

constexpr int rate = 44100, channels = 2, bytesPerSecond = rate * channels * 2;
constexpr double longSound = 10;  // seconds; longer ones are read anew each time
constexpr double headroom = 0.7;  // so that loud music and several sounds together don't clip

using Chunk = std::shared_ptr<Mix_Chunk>;
using Music = std::shared_ptr<Mix_Music>;

/// Blocks of the mix whose beginning may jump, because a sound was started, cut off or made louder.
std::atomic<int> jumps = 0;

/// Expects a jump in the next two blocks, since the device may ask for one just before the change.
void expectJump() { jumps = 2; }

/// Lets a jump fade away within some milliseconds, or else it clicks.
void smooth(void*, Uint8* bytes, int size) {
  static std::array<double, channels> last{};
  constexpr double fade = 0.995;  // from one sample to the next
  auto* samples = reinterpret_cast<Sint16*>(bytes);
  const int count = size / 2;
  if (count < channels) return;
  if (jumps > 0) {
    --jumps;
    std::array<double, channels> gap{};
    for (int i = 0; i < channels; ++i) gap[i] = last[i] - samples[i];
    for (int i = 0; i < count; ++i) {
      double& rest = gap[i % channels];
      samples[i] = static_cast<Sint16>(std::clamp(samples[i] + rest, -32768.0, 32767.0));
      rest *= fade;
    }
  }
  std::copy(samples + count - channels, samples + count, last.begin());
}

/// The mixer would take another rate if the device has one, and then lengths would be wrong.
bool openDevice(int samples) {
  return Mix_OpenAudioDevice(rate, AUDIO_S16SYS, channels, samples, nullptr, /*allowed_changes=*/0) == 0;
}

/// The device is one for the whole program: closing it takes a quarter of a second, which every test would
/// pay.
bool open() {
  static const bool works = [speakers = App::current().isWatched()] {
    if (!speakers) SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    bool opened = openDevice(speakers ? 1024 : 8192);
    if (!opened) {
      Log::line(std::string("no speakers: ") + Mix_GetError());
      SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
      opened = openDevice(8192);
    }
    if (opened) Mix_SetPostMix(smooth, nullptr);
    return opened;
  }();
  return works;
}

Chunk readChunk(const std::string& path) {
  return {Mix_LoadWAV(path.c_str()), [](Mix_Chunk* c) {
            if (c) Mix_FreeChunk(c);
          }};
}
Music readMusic(const std::string& path) {
  return {Mix_LoadMUS(path.c_str()), [](Mix_Music* m) {
            if (m) Mix_FreeMusic(m);
          }};
}

double length(const Chunk& chunk) { return chunk ? static_cast<double>(chunk->alen) / bytesPerSecond : 0; }
double length(const Music& music) { return music ? Mix_MusicDuration(music.get()) : 0; }

int level(double volume) {
  return static_cast<int>(std::lround(std::clamp(volume, 0.0, 1.0) * headroom * MIX_MAX_VOLUME));
}

struct Playing {
  Sound sound;
  Chunk chunk;  // one of these two
  Music music;
  int channel = -1;
  double duration = 0, time = 0;
  bool paused = false;
  std::function<void()> finished;

  void setVolume(double volume) const {
    expectJump();
    if (music)
      Mix_VolumeMusic(level(volume));
    else if (channel >= 0)
      Mix_Volume(channel, level(volume));
  }
  void setPaused(bool on) {
    if (paused == on) return;
    paused = on;
    expectJump();
    if (music)
      on ? Mix_PauseMusic() : Mix_ResumeMusic();
    else if (channel >= 0)
      on ? Mix_Pause(channel) : Mix_Resume(channel);
  }
  void halt() const {
    expectJump();
    if (music)
      Mix_HaltMusic();
    else if (channel >= 0)
      Mix_HaltChannel(channel);
  }
  /// Whether the device still plays the sound. It is a little behind the frames' clock.
  bool isHeard() const { return chunk && Mix_Playing(channel) != 0 && Mix_GetChunk(channel) == chunk.get(); }
};

struct State {
  std::map<int, Playing> playing;
  std::vector<Playing> ending;                      // over by the clock; freeing them would cut them off
  std::map<std::string, Chunk, std::less<>> cache;  // by full path
  int lastId = 0, track = INVALID_AUDIO_ID, limit = 24;

  State() {
    Phases::add(Phases::Input, [this](double seconds) { advance(seconds); });
    Phases::add(Phases::Purge, [](double) { stopAll(); });
  }
  ~State() {
    for (auto& [id, sound] : playing) sound.halt();
  }

  /// The frames' clock tells what has ended, with speakers or without: so an end is never missed.
  void advance(double seconds) {
    std::erase_if(ending, [](const Playing& sound) { return !sound.isHeard(); });
    std::vector<int> ended;
    for (auto& [id, sound] : playing) {
      if (sound.paused) continue;
      sound.time += seconds;
      if (sound.sound.loop)
        sound.time = std::fmod(sound.time, sound.duration);
      else if (sound.time + 1e-9 >= sound.duration)
        ended.push_back(id);
    }
    for (const int id : ended) {
      auto over = playing.extract(id);
      if (!over) continue;  // an earlier callback has stopped it
      const auto finished = std::exchange(over.mapped().finished, nullptr);
      ending.push_back(std::move(over.mapped()));
      if (finished) guard(finished);
    }
  }
};

State& state() { return engineState<State>(); }

Playing* find(int id) {
  auto& playing = state().playing;
  const auto found = playing.find(id);
  return found == playing.end() ? nullptr : &found->second;
}

/// The path as the game names the file, without the folder of the assets or of the update.
std::string shortName(const std::string& path) {
  for (const char* root : {"/assets/", "/update/"})
    if (const auto at = path.rfind(root); at != path.npos) return path.substr(at + 8);
  return path.substr(path.rfind('/') + 1);
}

}  // namespace

int play(const Sound& sound) {
  const std::string path = EngineUtil::resourcePath(sound.file);
  auto& all = state();
  if (sound.track) stop(all.track);
  if (path.empty() || static_cast<int>(all.playing.size()) >= all.limit || !open()) return INVALID_AUDIO_ID;

  Playing started{.sound = sound};
  if (sound.track) {
    started.music = readMusic(path);
    started.duration = length(started.music);
  } else {
    const auto kept = all.cache.find(path);
    started.chunk = kept == all.cache.end() ? readChunk(path) : kept->second;
    started.duration = length(started.chunk);
    if (started.duration > 0 && started.duration <= longSound) all.cache[path] = started.chunk;
  }
  if (!(started.duration > 0)) {
    Log::line(shortName(path) + " can't be played: " + Mix_GetError());
    return INVALID_AUDIO_ID;
  }

  const int loops = sound.loop ? -1 : 0;
  if (sound.track) {
    started.setVolume(sound.volume);
    Mix_PlayMusic(started.music.get(), loops);
  } else {
    // Some channels to spare, for sounds that are over by the clock and still in the device's buffer.
    if (Mix_AllocateChannels(-1) < all.limit + 8) Mix_AllocateChannels(all.limit + 8);
    started.channel = Mix_GroupAvailable(-1);
    started.setVolume(sound.volume);
    Mix_PlayChannel(started.channel, started.chunk.get(), loops);
  }
  Log::journal(sound.track ? "music" : "sound", shortName(path));
  all.playing[++all.lastId] = std::move(started);
  if (sound.track) all.track = all.lastId;
  return all.lastId;
}

void stop(int id) {
  if (auto stopped = state().playing.extract(id)) stopped.mapped().halt();
}
void pause(int id) {
  if (auto* sound = find(id)) sound->setPaused(true);
}
void resume(int id) {
  if (auto* sound = find(id)) sound->setPaused(false);
}
void setVolume(int id, double volume) {
  if (auto* sound = find(id)) sound->setVolume(volume);
}

void stopAll() {
  for (auto& [id, sound] : std::exchange(state().playing, {})) sound.halt();
}
void pauseAll() {
  for (auto& [id, sound] : state().playing) sound.setPaused(true);
}
void resumeAll() {
  for (auto& [id, sound] : state().playing) sound.setPaused(false);
}
bool isPlaying(int id) { return find(id) != nullptr; }

double duration(int id) {
  const auto* sound = find(id);
  return sound ? sound->duration : 0;
}

double length(const std::string& file) {
  const std::string path = EngineUtil::resourcePath(file);
  return path.empty() || !open() ? 0 : length(readChunk(path));
}

double currentTime(int id) {
  const auto* sound = find(id);
  return sound ? sound->time : 0;
}

void setCurrentTime(int id, double seconds) {
  auto* sound = find(id);
  if (!sound || !sound->music || std::isnan(seconds)) return;
  sound->time = std::clamp(seconds, 0.0, sound->duration);
  expectJump();
  Mix_SetMusicPosition(sound->time);
}

void setFinishCallback(int id, std::function<void()> callback) {
  if (auto* sound = find(id)) sound->finished = std::move(callback);
}

void preload(const Sound& sound, std::function<void(bool)> done) {
  const std::string path = EngineUtil::resourcePath(sound.file);
  const bool works = !path.empty() && open();
  MainQueue::work([=, track = sound.track]() -> MainQueue::Call {
    if (track || !works)
      return [done, good = works && length(readMusic(path)) > 0] {
        if (done) done(good);
      };
    return [done, path, chunk = readChunk(path)] {
      if (length(chunk) > 0) state().cache[path] = chunk;
      if (done) done(length(chunk) > 0);
    };
  });
}

void uncache(const std::string& file) { state().cache.erase(EngineUtil::resourcePath(file)); }

void setMaxInstances(int count) { state().limit = std::max(count, 1); }

}  // namespace pv::AudioEngine
