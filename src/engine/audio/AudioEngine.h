// Sound effects and one streamed music track, from MP3, Ogg or WAV files. Without an audio device playback is
// silent, but sounds still take their time and call their finish callbacks.
#pragma once

#include <functional>
#include <string>

namespace pv::AudioEngine {

constexpr int INVALID_AUDIO_ID = -1;

struct Sound {
  std::string file;
  bool loop = false;
  double volume = 1;   // 0 to 1
  bool track = false;  // the music: a second one replaces the first
};

/// Returns an id above 0 that is never reused; INVALID_AUDIO_ID if the file is missing or corrupt, or too
/// many sounds are playing.
int play(const Sound& sound);

// Unknown ids are ignored, and their times are 0.
void stop(int id);
void pause(int id);
void resume(int id);
void setVolume(int id, double volume);
void stopAll();
void pauseAll();
void resumeAll();
bool isPlaying(int id);  // also while it is paused

double duration(int id);  // seconds
/// The length of a file in seconds; 0 if it can't be played.
double length(const std::string& file);
double currentTime(int id);
/// Seeks; works only for the music track.
void setCurrentTime(int id, double seconds);

/// Called once when the sound plays to its end: never for loops, nor after `stop`.
void setFinishCallback(int id, std::function<void()> callback);

/// Loads a file on a worker thread, so that `play` doesn't block. `done` gets whether it can be played.
void preload(const Sound& sound, std::function<void(bool)> done = {});
void uncache(const std::string& file);

/// The limit of simultaneous sounds, including the track. The default is 24.
void setMaxInstances(int count);

}  // namespace pv::AudioEngine
