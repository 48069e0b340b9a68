#include "app/common/queries/MountQueries.h"

MountQueries MountQueries::sample() {
  MountQueries mounts;
  mounts.getDrugInfo.answer(DrugInfo::sample());
  mounts.getDrugCanUseNum.answer(2);
  return mounts;
}
