/*
 * Finds the notch height of a phone by searching a fixed table of model names. The given name is
 * raised to upper case and looked for inside each entry, and the last entry that contains it
 * decides the height.
 */
#include "app/gamedefine/client/NotchPhones.h"

#include <string>

namespace Define {
namespace {

// Models must be written in upper case, since only the searched name is converted. Order matters
// among entries that share a part of their name; a repeated row with the same height changes
// nothing.
constexpr struct {
  std::string_view model;
  int height;
} NOTCH_PHONES[] = {
    {"IPHONE_X", 50},
    {"IPHONE XS", 50},
    {"IPHONE XS MAX", 50},
    {"IPHONE XS MAX", 50},
    {"IPHONE XR", 50},
    {"OPPO R15 PACM00", 80},
    {"OPPO R15 PACT00", 80},
    {"OPPO R15 PAAM00", 80},
    {"OPPO R15 PAAT00", 80},
    {"OPPO R15 CPH1831", 80},
    {"OPPO R15 CPH1833", 80},
    {"OPPO R15X PBCM10", 80},
    {"OPPO R15X PBCT10", 80},
    {"OPPO K1 PBCM30", 75},
    {"OPPO K1 PBCM30", 75},
    {"OPPO A3 PADM00", 80},
    {"OPPO A3 PADT00", 80},
    {"OPPO A5 PBAM00", 80},
    {"OPPO A5 PBAT00", 80},
    {"OPPO A7 PBFM00", 80},
    {"OPPO A7X PBBM00", 80},
    {"OPPO A7X PBBT00", 80},
    {"VIVO X21 PD1728", 80},
    {"VIVO X21IA", 80},
    {"VIVO X21I", 80},
    {"VIVO X21A", 80},
    {"VIVO X21UD A", 80},
    {"VIVO X21S V1814A", 80},
    {"VIVO X21S V1814T", 80},
    {"VIVO X23 V1809A", 80},
    {"VIVO X23 V1809T", 80},
    {"VIVO X23 V1816A", 80},
    {"VIVO X23 V1816T", 80},
    {"VIVO Z1I V1730DA", 80},
    {"VIVO Z1I V1730DT", 80},
    {"VIVO Z1 V1801A0", 80},
    {"VIVO Z3I V1813A", 80},
    {"VIVO Z3I V1813T", 80},
    {"VIVO 81S V1732A", 80},
    {"VIVO 81S V1732T", 80},
    {"VIVO Y83", 80},
    {"VIVO Y93 V1818A", 85},
    {"VIVO Y93 V1818T", 85},
    {"VIVO Y97 V1813A", 80},
    {"VIVO Y97 V1813T", 80},
    {"HUAWEI NOVA 3E ANE-AL00", 90},
    {"HUAWEI NOVA 3E ANE-TL00", 90},
    {"HUAWEI NOVA 3I INE-TL00", 90},
    {"HUAWEI NOVA 3I INE-AL00", 90},
    {"HUAWEI NOVA 3 PAR-AL00", 90},
    {"HUAWEI NOVA 3 PAR-TL00", 90},
    {"HUAWEI P20 EML-AL00", 85},
    {"HUAWEI P20 EML-TL00", 85},
    {"HUAWEI P20 PRO CLT-AL00", 81},
    {"HUAWEI P20 PRO CLT-TL00", 81},
    {"HUAWEI P20 PRO CLT-AL00I", 80},
    {"HUAWEI SNE-AL00", 80},
    {"HUAWEI DUB-TL00", 80},
    {"HUAWEI DUB-AL00", 80},
    {"HUAWEI JKM-TL00", 80},
    {"HUAWEI JKM-AL00", 80},
    {"HUAWEI ARS-TL00", 80},
    {"HUAWEI ARS-AL00", 80},
    {"HUAWEI EVR-AL00", 80},
    {"HUAWEI EVR-TL00", 80},
    {"HUAWEI MATE 20 HMA-AL00", 80},
    {"HUAWEI MATE 20 HMA-TL00", 80},
    {"HUAWEI MATE 20 PRO LYA-AL00", 80},
    {"HUAWEI MATE 20 PRO LYA-TL00", 80},
    {"HUAWEI HONOR 10 COL-AL10", 90},
    {"HUAWEI HONOR 10 COL-AL00", 90},
    {"HUAWEI HONOR 9I LLD-AL20", 85},
    {"HUAWEI HONOR 8X JSN-AL00", 80},
    {"HUAWEI HONOR PLAY COR-AL00", 80},
    {"HUAWEI BKK-AL10", 80},
    {"HUAWEI ARE-AL00", 80},
    {"HUAWEI ARE-AL10", 80},
    {"LG G7", 80},
    {"XIAOMI MI 8 DIPPER", 89},
    {"XIAOMI MI 8 SE SIRIUS", 85},
    {"XIAOMI MI8 EXPLORER EDITION URSA", 89},
    {"XIAOMI REDMI 6 PRO SAKURA", 89},
};

}  // namespace

// The entry must contain the given name, not the other way round. "iPhone X" becomes "IPHONE X",
// which is not in "IPHONE_X" but is in "IPHONE XS", so the result is 50. A name longer than its
// entry finds nothing.
int checkNotchPhone(std::string_view phoneModel) {
  std::string name(phoneModel);
  // Works on a copy because the view is read-only. Only the letters a to z change, whatever the
  // locale; digits, spaces and other bytes stay.
  for (char& c : name)
    if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
  // Stays 0 when nothing matches. "HUAWEI P20" meets 85, then 81, then 80, and so gives 80.
  int height = 0;
  // A short name stands for a whole line of phones, the last of which counts.
  for (const auto& phone : NOTCH_PHONES)
    if (phone.model.find(name) != std::string_view::npos) height = phone.height;
  return height;
}

}  // namespace Define
