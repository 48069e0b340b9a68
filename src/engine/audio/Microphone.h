// Records from the default microphone.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace pv {

/// The one format of voice messages: a WAV file of 16-bit samples, mono, at 16 kHz. Recordings come from
/// other players, so no other format reaches a decoder.
namespace VoiceFile {

inline constexpr int SAMPLE_RATE = 16000, MAX_SECONDS = 60;
inline constexpr std::size_t HEADER_BYTES = 44, BYTES_PER_SECOND = SAMPLE_RATE * 2;
inline constexpr std::size_t MAX_BYTES = HEADER_BYTES + MAX_SECONDS * BYTES_PER_SECOND;

/// The file for these samples, cut at `MAX_SECONDS`.
std::string encode(std::string_view samples);
/// 0 for bytes that `encode` did not make.
double seconds(std::string_view file);

}  // namespace VoiceFile

/// Captures for as long as it exists.
class Microphone {
 public:
  /// False on a machine without one, and without a sound system.
  static bool isPresent();

  Microphone();
  ~Microphone();
  Microphone(const Microphone&) = delete;
  Microphone& operator=(const Microphone&) = delete;

  /// What it has captured, as a voice file; empty if that is nothing or the device did not open.
  std::string finish();

 private:
  std::uint32_t device_ = 0;
};

}  // namespace pv
