/*
 * Packs pictures into pages and recycles their places. `add` puts a small picture on a shared
 * page, cut into shelves, and a larger one on a page of its own, then marks the area for upload.
 * When the last reference to a region goes, its deleter only notes the place in `State::released`;
 * `sweep` later frees it, so pixels stay put until then.
 */
#include "engine/draw/Atlas.h"

#include <cstdlib>
#include <cstring>
#include <map>

#include "engine/core/Runtime.h"

namespace pv::Atlas {
namespace {

// A picture shares a page only when both its sides are below `small`. On the shared page `border`
// extra pixels surround it.
constexpr int side = 2048, small = 512, border = 2;

/// A strip of a shared page. Places lie side by side in it; when the last one goes, it joins its free
/// neighbours.
struct Shelf {
  // A free run of the shelf. Gaps stay sorted by `x` and never touch each other, since `giveBack`
  // merges them.
  struct Gap {
    int x, width;
  };
  int y, height;
  int used = 0;
  std::vector<Gap> gaps = {{0, side}};
};

struct SharedPage {
  int number;
  // Sorted from top to bottom and without holes between them: splitting and joining shelves keeps
  // the sum of their heights at `side`.
  std::vector<Shelf> shelves = {{0, side}};
  RegionPtr white;

  /// The top left of a free place; y is -1 when there is none.
  std::pair<int, int> take(int width, int height) {
    // Rounding up to a multiple of 8 lets pictures of similar height share a shelf: 17 and 23 both
    // become 24.
    height = (height + 7) / 8 * 8;
    // For a height of 24, a shelf in use qualifies up to a height of 24 * 4 / 3 + 8 = 40.
    Shelf* best = nullptr;
    for (auto& shelf : shelves) {
      // An open shelf may waste a third, a free strip is cut to measure.
      if (shelf.height < height || (shelf.used && shelf.height > height * 4 / 3 + 8)) continue;
      if (std::none_of(shelf.gaps.begin(), shelf.gaps.end(), [&](auto& gap) { return gap.width >= width; }))
        continue;
      // The pair sorts shelves in use before free strips, then lower before higher ones, so a free
      // strip is cut only when no shelf in use will do.
      if (!best || std::pair(!shelf.used, shelf.height) < std::pair(!best->used, best->height)) best = &shelf;
    }
    if (!best) return {0, -1};
    if (!best->used && best->height > height) {
      const Shelf rest{best->y + height, best->height - height};
      best->height = height;
      // The insertion may move the vector's memory, so `best` is found again by its index.
      const auto at = best - shelves.data();
      shelves.insert(shelves.begin() + at + 1, rest);
      best = &shelves[static_cast<std::size_t>(at)];
    }
    const auto gap =
        std::find_if(best->gaps.begin(), best->gaps.end(), [&](auto& free) { return free.width >= width; });
    const int x = gap->x;
    gap->x += width;
    gap->width -= width;
    if (gap->width == 0) best->gaps.erase(gap);
    ++best->used;
    return {x, best->y};
  }

  void giveBack(int x, int y, int width) {
    // Each shelf has its own `y`, which is therefore enough to find it.
    auto shelf = std::find_if(shelves.begin(), shelves.end(), [&](auto& s) { return s.y == y; });
    if (--shelf->used == 0) {
      shelf->gaps = {{0, side}};
      // Joining both neighbours means that two free strips never lie side by side. The lower one
      // goes first, as erasing it leaves `shelf` valid.
      if (const auto next = shelf + 1; next != shelves.end() && !next->used) {
        shelf->height += next->height;
        shelves.erase(next);
      }
      if (shelf != shelves.begin() && !(shelf - 1)->used) {
        (shelf - 1)->height += shelf->height;
        shelves.erase(shelf);
      }
      return;
    }
    auto& gaps = shelf->gaps;
    auto next = std::find_if(gaps.begin(), gaps.end(), [&](auto& gap) { return gap.x > x; });
    // With gaps {0, 100} and {150, 50}, giving back x = 100 and width 50 first joins the right one
    // to {100, 100}, then the left one to {0, 200}.
    next = gaps.insert(next, {x, width});
    if (next + 1 != gaps.end() && next->x + next->width == (next + 1)->x) {
      next->width += (next + 1)->width;
      gaps.erase(next + 1);
    }
    if (next != gaps.begin() && (next - 1)->x + (next - 1)->width == next->x) {
      (next - 1)->width += next->width;
      gaps.erase(next);
    }
  }
};

struct State {
  std::map<int, Page> pages;
  std::vector<SharedPage> shared;
  // Numbers only go up, so a region whose page is gone can't meet a later page.
  int next = 1;
  /// The places of regions that nobody holds any more. Regions may outlive the app, so they know this list
  /// alone.
  std::shared_ptr<std::vector<Region>> released = std::make_shared<std::vector<Region>>();
};

int newPage(int width, int height) {
  auto& state = engineState<State>();
  // Untouched memory costs nothing, so pages may be large.
  void* memory = std::calloc(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), 4);
  if (!memory) throw std::bad_alloc();
  // The memory comes from `calloc`, so `std::free` has to be its deleter.
  state.pages.emplace(state.next, Page{width, height, {static_cast<std::uint8_t*>(memory), std::free}});
  return state.next++;
}

void paste(Page& page, int x, int y, const Pixels& pixels) {
  for (int row = 0; row < pixels.height; ++row)
    std::memcpy(page.at(x, y + row), pixels.at(0, row), static_cast<std::size_t>(pixels.width) * 4);
}

/// Clear pixels take the colour of a visible neighbour, or scaled pictures would get dark rims.
void fillClear(Page& page, const Area& area) {
  const auto row = static_cast<std::ptrdiff_t>(page.width) * 4;
  for (int y = 0; y < area.height; ++y) {
    for (int x = 0; x < area.width; ++x) {
      std::uint8_t* p = page.at(area.x + x, area.y + y);
      // Only the three colour bytes are copied below and alpha stays 0. A filled pixel is
      // therefore no source for the next one, and colour spreads by a single pixel.
      if (p[3]) continue;
      const std::uint8_t* from = x > 0 && p[-1]                          ? p - 4
                                 : x + 1 < area.width && p[7]            ? p + 4
                                 : y > 0 && *(p - row + 3)               ? p - row
                                 : y + 1 < area.height && *(p + row + 3) ? p + row
                                                                         : nullptr;
      if (from) std::memcpy(p, from, 3);
    }
  }
}

/// Repeats the rim around a picture, since a scaled one is mixed from neighbours; then it fades out, which
/// smooths the rim of turned ones.
void addBorder(Page& page, const Area& area) {
  for (int row = -border; row < area.height + border; ++row) {
    // For a height of 10, rows -2 and -1 repeat row 0, and rows 10 and 11 repeat row 9.
    const std::uint8_t* from = page.at(area.x, area.y + std::clamp(row, 0, area.height - 1));
    std::uint8_t* to = page.at(area.x, area.y + row);
    if (to != from) std::memcpy(to, from, static_cast<std::size_t>(area.width) * 4);
    for (int i = 1; i <= border; ++i) {
      std::memcpy(to - i * 4, from, 4);
      std::memcpy(to + (area.width - 1 + i) * 4, from + (area.width - 1) * 4, 4);
    }
    const bool outside = row == -border || row == area.height + border - 1;
    // The first and last row are cleared throughout, the others only at both ends: for a width of
    // 10, `i` is -2 and then 11. The colour stays, only alpha becomes 0.
    for (int i = -border; i < area.width + border; i += outside ? 1 : area.width + 2 * border - 1)
      to[i * 4 + 3] = 0;
  }
}

/// Marks an area that the next frame has to upload.
void markChanged(Page& page, const Area& area) {
  Area& all = page.changed;
  // A width of 0 means that nothing is waiting; otherwise the area grows to the rectangle around
  // both.
  if (all.width == 0) all = area;
  const int right = std::max(all.x + all.width, area.x + area.width);
  const int bottom = std::max(all.y + all.height, area.y + area.height);
  all.x = std::min(all.x, area.x);
  all.y = std::min(all.y, area.y);
  all.width = right - all.x;
  all.height = bottom - all.y;
}

bool onlyWhite(const Pixels& pixels) {
  for (std::size_t i = 0; i < pixels.rgba.size(); i += 4) {
    const std::uint8_t* p = &pixels.rgba[i];
    // The AND is 255 only if all three colours are. Clear pixels don't count, so a wholly clear
    // picture passes as white.
    if (p[3] && (p[0] & p[1] & p[2]) != 255) return false;
  }
  return true;
}

bool opaque(const Pixels& pixels) {
  std::uint8_t alpha = 255;
  for (std::size_t i = 3; i < pixels.rgba.size(); i += 4) alpha &= pixels.rgba[i];
  return alpha == 255;
}

// Wraps a region so that its end queues its place for `sweep`. The deleter holds the list itself,
// not `State`. `half` and `variants` are left out of the queued copy: they have deleters of their
// own.
RegionPtr hold(Region region) {
  return {
      new Region(std::move(region)), [released = engineState<State>().released](const Region* gone) {
        released->push_back({gone->page, gone->x, gone->y, gone->width, gone->height, 1, 1, gone->shared});
        delete gone;
      }};
}

/// Adds to the first shared page with room, else to a new one.
Region place(const Pixels& pixels) {
  auto& state = engineState<State>();
  Region region{0, 0, 0, pixels.width, pixels.height, side, side, true};
  const auto fits = [&](SharedPage& shared) {
    const auto [x, y] = shared.take(pixels.width + 2 * border, pixels.height + 2 * border);
    if (y < 0) return false;
    region.page = shared.number;
    region.x = x + border;
    region.y = y + border;
    return true;
  };
  // `fits` fills in `region` when it succeeds, and `none_of` stops at that page.
  if (std::none_of(state.shared.begin(), state.shared.end(), fits)) {
    state.shared.push_back({newPage(side, side)});
    fits(state.shared.back());
    // Each new shared page gets a white spot. It doesn't go through `hold`, so its place is never
    // given back.
    Pixels white(8, 8);
    std::fill(white.rgba.begin(), white.rgba.end(), std::uint8_t{255});
    const auto [x, y] = state.shared.back().take(8, 8);
    paste(*page(region.page), x, y, white);
    markChanged(*page(region.page), {x, y, 8, 8});
    // Only the inside of the white spot is used, since it is stretched over large shapes.
    state.shared.back().white =
        std::make_shared<Region>(Region{region.page, x + 2, y + 2, 4, 4, side, side, true, true});
  }
  return region;
}

}  // namespace

RegionPtr add(const Pixels& pixels) {
  if (pixels.empty()) throw Error("an empty picture has no place on a page");
  Region region;
  if (pixels.width < small && pixels.height < small) {
    region = place(pixels);
  } else {
    region.width = pixels.width;
    region.height = pixels.height;
    region.pageWidth = pixels.width;
    region.pageHeight = pixels.height;
    region.page = newPage(region.pageWidth, region.pageHeight);
  }
  region.white = onlyWhite(pixels);
  Page& target = *page(region.page);
  Area area{region.x, region.y, region.width, region.height};
  paste(target, area.x, area.y, pixels);
  // Done before `addBorder`, which then repeats the corrected colours.
  if (!region.white && !opaque(pixels)) fillClear(target, area);
  if (region.shared) {
    addBorder(target, area);
    // The upload has to include the border.
    area = {area.x - border, area.y - border, area.width + 2 * border, area.height + 2 * border};
  }
  markChanged(target, area);
  return hold(std::move(region));
}

Pixels read(const Region& region) {
  Pixels pixels(region.width, region.height);
  if (const Page* from = page(region.page))
    for (int y = 0; y < region.height; ++y)
      std::memcpy(pixels.at(0, y), from->at(region.x, region.y + y),
                  static_cast<std::size_t>(region.width) * 4);
  return pixels;
}

const Region& halved(const Region& region) {
  if (region.half) return *region.half;
  const Pixels full = read(region);
  // Odd sizes round up: 5 columns become 3, and the last of them reads column 4 twice.
  Pixels half((full.width + 1) / 2, (full.height + 1) / 2);
  for (int y = 0; y < half.height; ++y) {
    for (int x = 0; x < half.width; ++x) {
      // Clear pixels have no say in the colour.
      unsigned sum[4] = {0, 0, 0, 0};
      for (int i = 0; i < 4; ++i) {
        const std::uint8_t* p =
            full.at(std::min(x * 2 + i % 2, full.width - 1), std::min(y * 2 + i / 2, full.height - 1));
        for (int c = 0; c < 3; ++c) sum[c] += p[c] * p[3];
        sum[3] += p[3];
      }
      std::uint8_t* to = half.at(x, y);
      // One opaque pixel of red 200 among three clear ones gives red 200, not 50, and alpha (255 +
      // 2) / 4 = 64. Four clear pixels give white, which keeps a mask white.
      for (int c = 0; c < 3; ++c) to[c] = static_cast<std::uint8_t>(sum[3] ? sum[c] / sum[3] : 255);
      to[3] = static_cast<std::uint8_t>((sum[3] + 2) / 4);
    }
  }
  // Kept in the region, so the work is done once and the returned reference lives as long as the
  // region holds it.
  region.half = add(half);
  return *region.half;
}

std::size_t bytes() {
  std::size_t sum = 0;
  for (const auto& [number, page] : engineState<State>().pages)
    sum += static_cast<std::size_t>(page.width) * static_cast<std::size_t>(page.height) * 4;
  return sum;
}

std::size_t pages() { return engineState<State>().pages.size(); }

Page* page(int number) {
  auto& pages = engineState<State>().pages;
  const auto found = pages.find(number);
  return found == pages.end() ? nullptr : &found->second;
}

const Region& white(int page) {
  auto& state = engineState<State>();
  for (const auto& shared : state.shared)
    if (shared.number == page) return *shared.white;
  // Adding any small picture creates the first shared page with its white spot. The picture's own
  // region is dropped at once, and the next `sweep` frees its place.
  if (state.shared.empty()) add(Pixels(1, 1));
  return *state.shared.front().white;
}

void sweep() {
  auto& state = engineState<State>();
  // The list is emptied in place, because the deleters of living regions point to this same
  // vector.
  for (const auto& region : std::exchange(*state.released, {})) {
    // A page that isn't shared held just this picture and goes with it. On a shared page the
    // border is given back too, matching what `place` took.
    const auto shared = std::find_if(state.shared.begin(), state.shared.end(),
                                     [&](auto& s) { return s.number == region.page; });
    if (shared == state.shared.end())
      state.pages.erase(region.page);
    else
      shared->giveBack(region.x - border, region.y - border, region.width + 2 * border);
  }
}

}  // namespace pv::Atlas
