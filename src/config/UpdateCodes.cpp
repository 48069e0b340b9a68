/*
 * Looks up a code's name among the constants; an unknown code is no error.
 */
#include "config/UpdateCodes.h"

#include "config/Consts.h"

std::string UpdateCodeConfig::getNameByCode(int code) {
  const auto name = consts().updateCodes.find(code);
  return name == consts().updateCodes.end() ? "" : name->second;
}
