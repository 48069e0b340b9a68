// Recovery from a bad release. When the client fails to start with what it has downloaded, it unpacks the
// packages anew and tries once more. Then it starts with its own files alone, so that it still reaches the
// update and can fetch a mended release. No download is deleted: the next start tries them all again.
#pragma once

#include <functional>
#include <string>

namespace DownloadedContent {

/// Runs a step of the start. If the step throws while downloaded files are in use, the game restarts with
/// them set aside; any other failure is passed on.
void tryStart(const std::function<void()>& step);

/// Completes what a killed update had begun to put in place, then mounts the installed packages and reads all
/// tables, or sets all downloads aside. Call it at every start, before any table is read. Throws for a broken
/// package or table.
void open();

/// Whether this run of the game does without the downloaded files.
bool isSetAside();
/// True once for each resource list, so that a release that stays bad can't restart the game for ever.
bool mayRetry(const std::string& listDigest);

}  // namespace DownloadedContent
