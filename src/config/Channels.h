// The distribution channels: what is particular to some of them, and how the back end verifies their logins.
#pragma once

#include <map>
#include <string>
#include <vector>

/// One way to have a channel's login verified.
struct ChannelLogin {
  std::vector<std::string> types;              // the type names that the channels' SDKs report
  std::string action;                          // the back end's action; empty: the build's channel
  std::map<std::string, std::string> fields;   // request parameters, each from a field of the SDK's answer
  std::map<std::string, std::string> decoded;  // the same, for fields that are URL-encoded
  std::string platform;                        // "agent" or "realAgent"; empty: not sent
  bool version = false;                        // whether the script version is sent
  bool needsToken = false;                     // whether an answer without a token is refused
  /// Which token is kept. "reply": the back end's; "any": the back end's, else the SDK's; "session": always
  /// the SDK's, unchanged.
  std::string token = "reply";
  std::string notice;  // what the SDK is told afterwards: "login", or "info" for the back end's text
};

namespace Channels {

/// Null for an unknown type of SDK.
const ChannelLogin* findLogin(const std::string& type);

// Properties of the build's channel
bool hasAccountPanel(const std::string& agent);     // the game shows the form for the SDK's account
bool registersBySdk(const std::string& agent);      // new accounts are registered through the SDK
bool hasCustomerService(const std::string& agent);  // the SDK opens its own customer service
bool canOnlyLogOut(const std::string& agent);       // no reconnect after a lost connection
bool hasUserCenter(const std::string& agent);       // accounts are switched in the SDK's user centre

}  // namespace Channels
