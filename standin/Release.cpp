/*
 * Builds a release from a JSON description and offers it through the back end. Reading it zips the
 * scripts and paints the pictures in parallel; publishing hands over the files together with a
 * list of their digests, and then the version reply that carries the digest of that list.
 */
#include "Release.h"

#include <zip.h>

#include <fstream>
#include <future>
#include <iterator>
#include <stdexcept>

#include "BackEnd.h"
#include "art/Painter.h"
#include "engine/files/Digest.h"

namespace {

std::string readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path + " is missing");
  return {std::istreambuf_iterator<char>(file), {}};
}

std::string pngOf(const std::string& picture, const std::string& description) {
  return pv::encodePng(pv::Painter::paint(picture, pv::Painter::describe(picture, description)));
}

}  // namespace

std::string zipped(const std::map<std::string, std::string>& files) {
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* whole = zip_source_buffer_create(nullptr, 0, 0, &error);
  // `zip_close` gives up the archive's reference to the source; this extra one keeps the finished
  // bytes readable until `zip_source_free`.
  zip_source_keep(whole);
  zip_t* archive = zip_open_from_source(whole, ZIP_TRUNCATE, &error);
  for (const auto& [name, content] : files) {
    // libzip doesn't copy the content but reads it in `zip_close`, so `files` must stay unchanged
    // until then.
    const auto index =
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    // The same files always make the same archive.
    zip_file_set_mtime(archive, static_cast<zip_uint64_t>(index), 0, 0);
  }
  if (!archive || zip_close(archive) != 0) throw std::runtime_error("no archive could be made");
  zip_stat_t facts;
  zip_source_stat(whole, &facts);
  std::string bytes(facts.size, '\0');
  zip_source_open(whole);
  zip_source_read(whole, bytes.data(), bytes.size());
  zip_source_close(whole);
  zip_source_free(whole);
  return bytes;
}

Release Release::read(const std::string& path) {
  const auto json = pv::jsonDecode(readFile(path));
  if (!json) throw std::runtime_error(path + " is broken");
  Release release;
  release.version = (*json)["version"];
  std::map<std::string, std::string> scripts;
  for (const auto& [name, text] : (*json)["scripts"].record()) scripts[name] = text.toText();
  release.files["KestrowS"] = {zipped(scripts), 0, 1};
  std::map<std::string, std::future<std::string>> painted;
  int package = 0;
  for (const auto& pictures : (*json)["packages"].list()) {
    for (const auto& line : pictures.list()) {
      const std::string text = line.toText();
      // "hero a red cloak" gives the picture "hero.png" and the description "a red cloak". Without
      // a blank, `npos + 1` wraps to 0, and the whole line serves as both.
      const std::size_t blank = text.find(' ');
      const std::string picture = text.substr(0, blank) + ".png";
      release.files["res/" + picture].package = package;
      // The thread works on its own copies of the texts; `release.files` is changed by the calling
      // thread alone.
      painted["res/" + picture] = std::async(std::launch::async, pngOf, picture, text.substr(blank + 1));
    }
    ++package;
  }
  // `get` waits for the painter and throws again here whatever it threw.
  for (auto& [name, picture] : painted) release.files[name].content = picture.get();
  return release;
}

std::string Release::list() const {
  std::string text;
  // Digest and size are those of the plain content, even for files that `publish` serves zipped.
  for (const auto& [path, file] : files)
    text += "[\"" + path + "\"]={\"" + pv::PVMD5(file.content) + "\"," + std::to_string(file.package) + "," +
            std::to_string(file.type) + "," + std::to_string(file.content.size()) + "},\n";
  return text;
}

void Release::publish(BackEnd& backEnd) const { publish(backEnd, list()); }

void Release::publish(BackEnd& backEnd, const std::string& list) const {
  std::map<std::string, std::string> served{
      {"server_res_list.zip", zipped({{"server_res_list.data", list}})}};
  // A file of type 4 is served as an archive of its own: "res/hero.png" becomes "res/hero.zip"
  // with the single entry "hero.png".
  for (const auto& [path, file] : files)
    if (file.type == 4)
      served[path.substr(0, path.rfind('.')) + ".zip"] =
          zipped({{path.substr(path.rfind('/') + 1), file.content}});
    else
      served[path] = file.content;
  backEnd.setFiles(std::move(served));

  // The digest is that of the list's text, not of the archive in which it is served.
  pv::Json reply{pv::Json::Record{{"resUrl", backEnd.address() + "public/"},
                                  {"md5", pv::PVMD5(list)},
                                  {"domain", pv::Json::List{"localhost:" + std::to_string(backEnd.port())}}}};
  for (const auto& [name, value] : version.record()) reply.set(name, value);
  backEnd.answer("get_version", [text = reply.print()](const BackEnd::Question&) { return text; });
}
