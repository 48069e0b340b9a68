// Music and sounds, by the keys of `tables/sounds.json`: the name of a click, the number of a scene. Volumes
// go from 0 to 100.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace SoundManager {

// Music is one looping file. It starts even while muted.

/// Returns the id, or -1 for an unknown key. Music that is already playing continues. `loadCall` gets whether
/// a new file could be loaded.
int playMusic(std::string_view musicKey, std::function<void(bool)> loadCall = {});
int playCustomMusic(const std::string& filePath, std::function<void(bool)> callback = {});
// These return false if there is no music.
bool stopMusic();
bool pauseMusic();
bool resumeMusic();
bool restartMusic();
bool setMusicCurrentTime(double seconds);
double getMusicDuration();  // seconds; 0 without music
double getMusicCurrentTime();
double getMusicVolume();
void setMusicVolume(double value);

// Sound effects. They are not started while muted. Ids of finished sounds are ignored.

int playSound(std::string_view soundKey, bool isLoop = false);
void stopSound(int soundId);
void pauseSound(int soundId);
/// False if the sound has ended or was stopped.
bool resumeSound(int soundId);
void stopSounds();
void pauseSounds();
/// Sounds that were paused one by one stay so.
void resumeSounds();
double getSoundVolume();
void setSoundVolume(double value);

inline int playMusic(std::int64_t musicKey) { return playMusic(std::to_string(musicKey)); }
inline int playSound(std::int64_t soundKey, bool isLoop = false) {
  return playSound(std::to_string(soundKey), isLoop);
}

// Music and sounds together.

bool getIsSilence();
void setIsSilence(bool value);
/// How many sounds may play beside the music: 1 to 23; false for anything else.
bool setMaxNumSounds(int num);
void stopAll();
void pauseAll();
void resumeAll();

}  // namespace SoundManager
