/*
 * Keeps the values of each role, and those of the device, apart in one key-value store: every call
 * puts the owner's id before the key through `storedKey`, then reads or writes. The type is no
 * part of the name, so a number and a text under the same key would share one name.
 */
#include "app/managers/FileCacheManager.h"

#include "app/modules/Player/PlayerCache.h"
#include "engine/device/Device.h"
#include "engine/files/KeyValueStore.h"

namespace FileCacheManager {
namespace {

namespace Store = pv::KeyValueStore;

std::string storedKey(std::string_view key, bool useDeviceId) {
  // Role 42 and key `volume` give `42_volume`. The role is looked up at each call, so its info
  // must be in the player cache before.
  std::string stored =
      useDeviceId ? pv::Device::id() : std::to_string(Cache::playerCache().getEntityInfo().handle);
  return stored.append("_").append(key);
}

}  // namespace

std::int64_t getIntForKey(std::string_view key, std::int64_t defaultValue, bool useDeviceId) {
  return Store::getInteger(storedKey(key, useDeviceId), defaultValue);
}

double getFloatForKey(std::string_view key, double defaultValue, bool useDeviceId) {
  return Store::getDouble(storedKey(key, useDeviceId), defaultValue);
}

bool getBoolForKey(std::string_view key, bool defaultValue, bool useDeviceId) {
  return Store::getBool(storedKey(key, useDeviceId), defaultValue);
}

std::string getStringForKey(std::string_view key, std::string_view defaultValue, bool useDeviceId) {
  return Store::getText(storedKey(key, useDeviceId), defaultValue);
}

void setIntForKey(std::string_view key, std::int64_t value, bool useDeviceId) {
  Store::setInteger(storedKey(key, useDeviceId), value);
  // Each setter flushes, so many writes in a row cost as many flushes.
  Store::flush();
}

void setFloatForKey(std::string_view key, double value, bool useDeviceId) {
  Store::setDouble(storedKey(key, useDeviceId), value);
  Store::flush();
}

void setBoolForKey(std::string_view key, bool value, bool useDeviceId) {
  Store::setBool(storedKey(key, useDeviceId), value);
  Store::flush();
}

void setStringForKey(std::string_view key, std::string_view value, bool useDeviceId) {
  Store::setText(storedKey(key, useDeviceId), value);
  Store::flush();
}

void deleteValueForKey(std::string_view key) {
  // `false` picks the role's entry.
  Store::remove(storedKey(key, false));
  Store::flush();
}

}  // namespace FileCacheManager
