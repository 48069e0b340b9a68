// What a feature asks of the game server. Each request fills a message and sends it.
#pragma once

#include <memory>

class Proxy {
 public:
  virtual ~Proxy() = default;
  Proxy() = default;
  Proxy(const Proxy&) = delete;
  Proxy& operator=(const Proxy&) = delete;
};
