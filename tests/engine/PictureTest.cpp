// Picture files, as cameras write them and as nobody should.
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
// This one needs <cstdio>.
#include <jpeglib.h>

#include "engine/draw/Pixels.h"

using namespace pv;
using namespace std::string_literals;

namespace {

// Cutting here puts a chunk right behind the header, or joins one picture's header to another's
// data.
constexpr std::size_t pngHead = 8 + 25;  // the signature and the chunk with the size

// An even grey comes back from JPEG unchanged, and the alpha is full because JPEG keeps none, so
// the tests may compare every byte.
Pixels grey(int width, int height) {
  Pixels pixels(width, height);
  std::ranges::fill(pixels.rgba, 128);
  for (std::size_t i = 3; i < pixels.rgba.size(); i += 4) pixels.rgba[i] = 255;
  return pixels;
}

struct Camera {
  bool isProgressive = false;
  unsigned restartInterval = 0;
  std::string thumbnail = {};
};

std::string photo(int width, int height, const Camera& camera = {}) {
  jpeg_compress_struct jpeg{};
  jpeg_error_mgr errors{};
  jpeg.err = jpeg_std_error(&errors);
  jpeg_create_compress(&jpeg);
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&jpeg, &bytes, &size);
  jpeg.image_width = static_cast<JDIMENSION>(width);
  jpeg.image_height = static_cast<JDIMENSION>(height);
  jpeg.input_components = 4;
  jpeg.in_color_space = JCS_EXT_RGBA;
  // Works from the colour space set above and resets other settings, so the restart interval and
  // the progression have to follow it.
  jpeg_set_defaults(&jpeg);
  jpeg.restart_interval = camera.restartInterval;
  if (camera.isProgressive) jpeg_simple_progression(&jpeg);
  jpeg_start_compress(&jpeg, TRUE);
  const std::string exif = "Exif\0\0"s + camera.thumbnail;
  // Markers must be written between the start and the first row. The s on the literal above keeps
  // its two zeros.
  jpeg_write_marker(&jpeg, JPEG_APP0 + 1, reinterpret_cast<const JOCTET*>(exif.data()),
                    static_cast<unsigned>(exif.size()));
  Pixels pixels = grey(width, height);
  for (int y = 0; y < height; ++y) {
    JSAMPLE* row = pixels.at(0, y);
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  const std::string file(reinterpret_cast<const char*>(bytes), size);
  std::free(bytes);
  return file;
}

std::string bigEndian(std::uint32_t number) {
  std::string text;
  for (int shift = 24; shift >= 0; shift -= 8) text += static_cast<char>(number >> shift);
  return text;
}

// The content begins with the four letters of the type; the length leaves them out, while the
// check sum covers them. "zzZz" with two numbers is 12 bytes long and gets the length 8.
std::string pngChunk(const std::string& content) {
  std::uint32_t check = ~0U;
  for (const char byte : content) {
    check ^= static_cast<std::uint8_t>(byte);
    for (int bit = 0; bit < 8; ++bit) check = check >> 1 ^ (check & 1 ? 0xedb88320U : 0);
  }
  return bigEndian(static_cast<std::uint32_t>(content.size()) - 4) + content + bigEndian(~check);
}

std::string repeat(const std::string& text, int count) {
  std::string all;
  for (int i = 0; i < count; ++i) all += text;
  return all;
}

}  // namespace

TEST(Pictures, OfPhonesAndCamerasAreRead) {
  const std::string thumbnail = photo(16, 12);
  for (const std::string& file :
       {photo(100, 75, {.thumbnail = thumbnail}), photo(100, 75, {.isProgressive = true}),
        photo(100, 75, {.isProgressive = true, .restartInterval = 3, .thumbnail = thumbnail}),
        encodePng(grey(100, 75))}) {
    EXPECT_EQ(pictureSize(file), (Size{100, 75}));
    EXPECT_EQ(decodePicture(file), grey(100, 75));
  }
}

TEST(Pictures, HaveTheSizeThatIsDecodedWhateverStandsBeforeIt) {
  std::string png = encodePng(grey(100, 75)), jpeg = photo(100, 75);
  // A reader that takes the size from a fixed place would find 1 by 1 here, in front of the real
  // header.
  png.insert(8, pngChunk("zzZz" + bigEndian(1) + bigEndian(1)));
  // Who takes the first marker for a segment finds its end in the padding.
  jpeg.insert(2, "\xff\xd0");
  // Taken for a length, the bytes ff e0 at offset 4 point to 4 + 65,504 = 65,508, just where the
  // false header of 1 by 1 is put.
  jpeg.resize(4 + 0xffe0);
  jpeg += "\xff\xc0\0\x0b\x08\0\x01\0\x01\x01"s;
  for (const std::string& file : {png, jpeg}) {
    const Pixels pixels = decodePicture(file);
    EXPECT_EQ(pictureSize(file), (Size{1.0 * pixels.width, 1.0 * pixels.height}));
  }
}

TEST(Pictures, CostNoMoreThanTheirSizeTells) {
  const std::string small = encodePng(grey(8, 8)), large = encodePng(Pixels(4096, 4096)),
                    zeros = encodePng(Pixels(1000, 1000));
  // Each text unpacks to about four million bytes, so 50 of them would cost 200 million for a
  // picture of 8 by 8.
  const std::string text = pngChunk("zTXta\0\0"s + zeros.substr(zeros.find("IDAT") + 4));
  std::string progressive = photo(400, 400, {.isProgressive = true});
  // With the end marker cut off, 10,000 more scans can follow, each of them work for a picture of
  // 400 by 400.
  progressive.resize(progressive.size() - 2);  // without its end
  const std::string scan = progressive.substr(progressive.rfind("\xff\xda"));
  const std::string files[] = {small.substr(0, pngHead) + repeat(text, 50) + small.substr(pngHead),
                               small.substr(0, pngHead) + large.substr(pngHead),
                               progressive + repeat(scan, 10'000)};
  for (const std::string& file : files) {
    // This counts processor time, so waiting for other programs doesn't matter; a quarter of a
    // second for ten rounds leaves 25 ms each.
    const std::clock_t start = std::clock();
    for (int i = 0; i < 10; ++i) decodePicture(file);
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC / 4) << &file - files;
  }
}
