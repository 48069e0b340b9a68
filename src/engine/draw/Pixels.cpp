#include "engine/draw/Pixels.h"

#include <png.h>

#include <csetjmp>
#include <cstdio>
// This one needs <cstdio>.
#include <jpeglib.h>

namespace pv {
namespace {

// Other players choose what is in some of the files.
constexpr int longestSide = 4096;
constexpr int mostScans = 100;  // each may take as long as the whole picture; cameras write about ten

/// False if the library gives up, which it does by a jump back: so `call` holds nothing with a destructor.
template <class Call>
bool succeeds(std::jmp_buf& back, const Call& call) {
  if (setjmp(back) != 0) return false;
  call();
  return true;
}

/// Reads one file. The library that decodes it also tells the size, so no file can state another one.
class Decoder {
 public:
  virtual ~Decoder() = default;
  /// 0 × 0 for a broken or an oversized picture.
  virtual Size readSize() = 0;
  /// Call it after `readSize`, with a picture of that size.
  virtual bool readInto(Pixels& pixels) = 0;
};

/// Pushes the file through the library, which then ends with the last row. If it fetched the bytes itself, it
/// would also unpack what follows, and that may be gigabytes.
class PngDecoder : public Decoder {
 public:
  explicit PngDecoder(std::string_view file) : file_(file) {
    png_set_user_limits(png_, longestSide, longestSide);
    png_set_chunk_cache_max(png_, 1);  // no texts, which may be as large
    png_set_progressive_read_fn(png_, this, onHead, onRow, onEnd);
  }
  ~PngDecoder() override { png_destroy_read_struct(&png_, &info_, nullptr); }

  Size readSize() override {
    if (!feed(file_)) return {};
    return {1.0 * png_get_image_width(png_, info_), 1.0 * png_get_image_height(png_, info_)};
  }
  bool readInto(Pixels& pixels) override {
    pixels_ = &pixels;
    return feed({}) && isWhole_;
  }

 private:
  bool feed(std::string_view bytes) {
    auto* const data = reinterpret_cast<png_byte*>(const_cast<char*>(bytes.data()));
    return succeeds(png_jmpbuf(png_), [&] { png_process_data(png_, info_, data, bytes.size()); });
  }

  static PngDecoder& of(png_struct* png) { return *static_cast<PngDecoder*>(png_get_progressive_ptr(png)); }
  static void onHead(png_struct* png, png_info* info) {
    png_set_expand(png);
    png_set_strip_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 0xff, PNG_FILLER_AFTER);
    png_set_interlace_handling(png);
    png_read_update_info(png, info);
    png_process_data_pause(png, /*save=*/1);
  }
  static void onRow(png_struct* png, png_byte* row, png_uint_32 y, int) {
    png_progressive_combine_row(png, of(png).pixels_->at(0, static_cast<int>(y)), row);
  }
  static void onEnd(png_struct* png, png_info*) { of(png).isWhole_ = true; }
  static void ignore(png_struct*, const char*) {}

  std::string_view file_;
  png_struct* png_ = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, ignore);
  png_info* info_ = png_create_info_struct(png_);
  Pixels* pixels_ = nullptr;
  bool isWhole_ = false;
};

class JpegDecoder : public Decoder {
 public:
  explicit JpegDecoder(std::string_view file) : file_(file) {
    jpeg_.err = jpeg_std_error(&errors_);
    jpeg_.client_data = this;
    errors_.error_exit = giveUp;
    errors_.output_message = [](j_common_ptr) {};
    progress_.progress_monitor = limitScans;
  }
  ~JpegDecoder() override { jpeg_destroy_decompress(&jpeg_); }

  Size readSize() override {
    const bool isGood = succeeds(back_, [&] {
      jpeg_create_decompress(&jpeg_);
      jpeg_.progress = &progress_;
      jpeg_mem_src(&jpeg_, reinterpret_cast<const unsigned char*>(file_.data()), file_.size());
      jpeg_read_header(&jpeg_, /*require_image=*/1);
    });
    if (!isGood || jpeg_.image_width > longestSide || jpeg_.image_height > longestSide) return {};
    return {1.0 * jpeg_.image_width, 1.0 * jpeg_.image_height};
  }
  bool readInto(Pixels& pixels) override {
    return succeeds(back_, [&] {
      jpeg_.out_color_space = JCS_EXT_RGBA;
      jpeg_start_decompress(&jpeg_);
      while (jpeg_.output_scanline < jpeg_.output_height) {
        JSAMPLE* row = pixels.at(0, static_cast<int>(jpeg_.output_scanline));
        jpeg_read_scanlines(&jpeg_, &row, 1);
      }
    });
  }

 private:
  static void giveUp(j_common_ptr jpeg) {
    std::longjmp(static_cast<JpegDecoder*>(jpeg->client_data)->back_, 1);
  }
  static void limitScans(j_common_ptr jpeg) {
    if (static_cast<JpegDecoder*>(jpeg->client_data)->jpeg_.input_scan_number > mostScans) giveUp(jpeg);
  }

  std::string_view file_;
  jpeg_decompress_struct jpeg_{};
  jpeg_error_mgr errors_{};
  jpeg_progress_mgr progress_{};
  std::jmp_buf back_{};
};

std::unique_ptr<Decoder> decoderOf(std::string_view file) {
  if (file.starts_with("\x89PNG")) return std::make_unique<PngDecoder>(file);
  return std::make_unique<JpegDecoder>(file);
}

png_image headOf(const Pixels& pixels) {
  png_image head{};
  head.version = PNG_IMAGE_VERSION;
  head.width = static_cast<png_uint_32>(pixels.width);
  head.height = static_cast<png_uint_32>(pixels.height);
  head.format = PNG_FORMAT_RGBA;
  return head;
}

}  // namespace

Size pictureSize(std::string_view file) { return decoderOf(file)->readSize(); }

Pixels decodePicture(std::string_view file) {
  const auto decoder = decoderOf(file);
  const Size size = decoder->readSize();
  Pixels pixels(static_cast<int>(size.width), static_cast<int>(size.height));
  return !pixels.empty() && decoder->readInto(pixels) ? pixels : Pixels();
}

std::string encodePng(const Pixels& pixels) {
  png_image head = headOf(pixels);
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(head);
  std::string file(size, '\0');
  const bool good =
      png_image_write_to_memory(&head, file.data(), &size, 0, pixels.rgba.data(), 0, nullptr) != 0;
  file.resize(good ? size : 0);
  return file;
}

bool writePng(const Pixels& pixels, const std::string& path) {
  png_image head = headOf(pixels);
  return png_image_write_to_file(&head, path.c_str(), 0, pixels.rgba.data(), 0, nullptr) != 0;
}

}  // namespace pv
