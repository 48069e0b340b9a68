/*
 * Builds a sample set that answers `getDrugInfo` with the sample of `DrugInfo`.
 */
#include "app/common/queries/FashionQueries.h"

FashionQueries FashionQueries::sample() {
  FashionQueries fashion;
  fashion.getDrugInfo.answer(DrugInfo::sample());
  return fashion;
}
