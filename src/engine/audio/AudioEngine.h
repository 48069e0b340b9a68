// Sounds, and one music track that is streamed. Files are MP3, Ogg or WAV. Without speakers all goes on in
// silence: a sound still takes its time and reports its end.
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

/// An id above 0, never reused; INVALID_AUDIO_ID for a file that is missing or broken, or when too many play.
int play(const Sound& sound);

// Unknown ids do nothing and have the time 0.
void stop(int id);
void pause(int id);
void resume(int id);
void setVolume(int id, double volume);
void stopAll();
void pauseAll();
void resumeAll();
void setVolumeAll(double volume);
bool isPlaying(int id);  // also while it is paused

double duration(int id);  // seconds
/// Of a file; 0 for one that can't be played.
double length(const std::string& file);
double currentTime(int id);
/// Of the track only.
void setCurrentTime(int id, double seconds);

/// Called once, when the sound has ended by itself: never for loops, nor after `stop`.
void setFinishCallback(int id, std::function<void()> callback);

/// Reads a file on a worker, so that `play` needs not wait for it. `done` is told whether it can be played.
void preload(const Sound& sound, std::function<void(bool)> done = {});
void uncache(const std::string& file);

/// How many may play at once, the track included: 24 unless set.
void setMaxInstances(int count);
int maxInstances();

}  // namespace pv::AudioEngine
