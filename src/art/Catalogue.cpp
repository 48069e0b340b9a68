/*
 * Collects the kinds and motifs of all art files in one object and finds kinds by name. The
 * constructor calls one function per art file, and each passes its entries back through `add`.
 */
#include "art/Catalogue.h"

#include <algorithm>

// Declares and calls `void pv::art::add<Name>(Catalogue&)`, so that its file needs no header.
#define ADD(Name)             \
  void add##Name(Catalogue&); \
  add##Name(*this)

namespace pv::art {

Catalogue::Catalogue() {
  // The macro's local declaration names a function of `pv::art`, so each file must define its own
  // in that namespace, or linking fails.
  ADD(CommonKinds);
  ADD(CommonMotifs);

  // A line for each file of art/features, in alphabetical order.
  ADD(Boards);
  ADD(Chat);
  ADD(ChatRows);
  ADD(ChatWindows);
  ADD(Combat);
  ADD(Dates);
  ADD(Draws);
  ADD(Dungeons);
  ADD(Dialogs);
  ADD(Entities);
  ADD(Estate);
  ADD(Fair);
  ADD(Fashion);
  ADD(Honours);
  ADD(ItemCells);
  ADD(Items);
  ADD(MainUI);
  ADD(Knights);
  ADD(Formations);
  ADD(MapMarks);
  ADD(Menus);
  ADD(Portraits);
  ADD(Quests);
  ADD(Scenery);
  ADD(Skills);
  ADD(Slots);
  ADD(SmallMap);
  ADD(ToolTips);
  ADD(Wheels);
}

const Catalogue& Catalogue::get() {
  // Initialised once even when several threads call together. If a duplicate name throws, the next
  // call starts again.
  static const Catalogue catalogue;
  return catalogue;
}

void Catalogue::add(const Kind& kind) {
  if (std::ranges::count(kinds_, kind.name, &Kind::name))
    throw Error("two kinds of pictures are called \"" + std::string(kind.name) + "\"");
  kinds_.push_back(kind);
}

void Catalogue::add(std::span<const Motif> motifs) {
  for (const Motif& motif : motifs) motifs_.push_back(&motif);
}

const Kind& Catalogue::kind(std::string_view name, std::string_view picture) const {
  const auto found = std::ranges::find(kinds_, name, &Kind::name);
  if (found == kinds_.end())
    throw Error("\"" + std::string(picture) + "\" is of an unknown kind, \"" + std::string(name) + "\"");
  // The reference points into the vector, so a later `add` could invalidate it.
  return *found;
}

}  // namespace pv::art
