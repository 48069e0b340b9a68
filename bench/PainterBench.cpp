/*
 * Times painting a picture from its description against decoding the same picture from PNG bytes.
 * Both benchmarks take an index into one table of cases, so their rows pair up by number and
 * label.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "art/Painter.h"

using namespace pv;

namespace {

struct Case {
  const char* name;
  Painter::Picture picture;
};
const Case cases[] = {{"icon", {.kind = "icon", .size = {64, 64}, .about = "剑"}},
                      {"face", {.kind = "face", .size = {64, 64}}},
                      {"button", {.kind = "button", .size = {160, 56}}},
                      {"ground", {.kind = "ground", .size = {750, 1334}}}};

void paint(benchmark::State& state) {
  const Case& one = cases[state.range(0)];
  state.SetLabel(one.name);
  for (auto _ : state) benchmark::DoNotOptimize(Painter::paint(one.name, one.picture));
}

/// The yardstick: what the same picture costs when it has a file.
void decode(benchmark::State& state) {
  const Case& one = cases[state.range(0)];
  state.SetLabel(one.name);
  const std::string path = std::filesystem::temp_directory_path() / "painter_bench.png";
  writePng(Painter::paint(one.name, one.picture), path);
  std::ostringstream file;
  file << std::ifstream(path, std::ios::binary).rdbuf();
  std::filesystem::remove(path);
  // The bytes are in memory by now, so a pass times the decoding and the copy that str() makes,
  // but no disk access.
  for (auto _ : state) benchmark::DoNotOptimize(decodePicture(file.str()));
}

}  // namespace

// DenseRange includes its end: 0 to 3 are the indices of the four cases, so a longer table needs a
// higher end in both lines.
BENCHMARK(paint)->DenseRange(0, 3)->Unit(benchmark::kMillisecond);
BENCHMARK(decode)->DenseRange(0, 3)->Unit(benchmark::kMillisecond);
