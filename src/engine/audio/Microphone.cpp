/*
 * Records through SDL's capture queue and wraps the samples in a WAV header of one fixed format.
 * The constructor starts the capture and `finish` stops it, drains the queue and encodes. Writing
 * and checking share one header builder, so they can't disagree.
 */
#include "engine/audio/Microphone.h"

#include <SDL.h>

#include <algorithm>

#include "engine/core/Log.h"

namespace pv {
namespace {

// Lowest byte first: 16000 is 0x3E80, so two bytes give 0x80, 0x3E.
std::string littleEndian(std::size_t number, int bytes) {
  std::string text;
  for (int i = 0; i < bytes; ++i) text += static_cast<char>(number >> (8 * i));
  return text;
}

std::string headerFor(std::size_t sampleBytes) {
  using namespace VoiceFile;
  const auto word = [](std::size_t number) { return littleEndian(number, 2); };
  const auto dword = [](std::size_t number) { return littleEndian(number, 4); };
  constexpr int PCM = 1, CHANNELS = 1, FRAME_BYTES = 2, BITS = 16;
  const std::string format = word(PCM) + word(CHANNELS) + dword(SAMPLE_RATE) + dword(BYTES_PER_SECOND) +
                             word(FRAME_BYTES) + word(BITS);
  // The RIFF size leaves out its own first 8 bytes: one second has 32000 sample bytes, so it says
  // 32036.
  return "RIFF" + dword(HEADER_BYTES - 8 + sampleBytes) + "WAVEfmt " + dword(format.size()) + format +
         "data" + dword(sampleBytes);
}

bool startAudio() { return SDL_WasInit(SDL_INIT_AUDIO) != 0 || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0; }

}  // namespace

std::string VoiceFile::encode(std::string_view samples) {
  // Drops an odd last byte, since a sample has two.
  samples = samples.substr(0, std::min(samples.size() / 2 * 2, MAX_BYTES - HEADER_BYTES));
  return headerFor(samples.size()).append(samples);
}

double VoiceFile::seconds(std::string_view file) {
  if (file.size() <= HEADER_BYTES || file.size() > MAX_BYTES) return 0;
  const std::size_t sampleBytes = file.size() - HEADER_BYTES;
  // The header must match byte for byte, sizes included. 48044 bytes leave 48000 of samples: 1.5
  // seconds.
  return file.starts_with(headerFor(sampleBytes)) ? static_cast<double>(sampleBytes) / BYTES_PER_SECOND : 0;
}

bool Microphone::isPresent() {
  // SDL has a driver name only once audio is started. A count of -1 means that SDL can't list the
  // devices, and passes as present.
  return startAudio() && std::string_view(SDL_GetCurrentAudioDriver()) != "dummy" &&
         SDL_GetNumAudioDevices(/*iscapture=*/1) != 0;
}

Microphone::Microphone() {
  SDL_AudioSpec wanted{};
  wanted.freq = VoiceFile::SAMPLE_RATE;
  wanted.format = AUDIO_S16LSB;
  wanted.channels = 1;
  wanted.samples = 512;
  // Without a callback SDL queues the samples until they are fetched.
  if (startAudio()) device_ = SDL_OpenAudioDevice(nullptr, /*iscapture=*/1, &wanted, nullptr, 0);
  if (device_ != 0)
    SDL_PauseAudioDevice(device_, 0);
  else
    Log::line(std::string("no microphone: ") + SDL_GetError());
}

Microphone::~Microphone() {
  if (device_ != 0) SDL_CloseAudioDevice(device_);
}

std::string Microphone::finish() {
  if (device_ == 0) return {};
  // Paused first, so that the queue doesn't grow between measuring and fetching.
  SDL_PauseAudioDevice(device_, 1);
  std::string samples(std::min<std::size_t>(SDL_GetQueuedAudioSize(device_), VoiceFile::MAX_BYTES), '\0');
  samples.resize(SDL_DequeueAudio(device_, samples.data(), static_cast<Uint32>(samples.size())));
  return samples.empty() ? "" : VoiceFile::encode(samples);
}

}  // namespace pv
