// The distribution channels: what is particular to some of them, and how the back end verifies their logins.
#pragma once

#include <map>
#include <string>
#include <vector>

/// One way to have a channel's login verified.
struct ChannelLogin {
  std::vector<std::string> types;              // how the channels' SDKs name themselves
  std::string action;                          // of the back end; empty: the build's channel
  std::map<std::string, std::string> fields;   // parameters, each from a field of the SDK's answer
  std::map<std::string, std::string> decoded;  // the same, but the field comes encoded as in an address
  std::string platform;                        // "agent" or "realAgent"; empty: not sent
  bool version = false;                        // of the scripts is sent
  bool needsToken = false;                     // an answer without a token counts for nothing
  /// "reply": the back end's; "any": else the SDK's own; "session": always that one, as it came
  std::string token = "reply";
  std::string notice;  // to the SDK: "login", or "info" for the text that the back end gives
};

namespace Channels {

/// Null when nobody knows such an SDK.
const ChannelLogin* findLogin(const std::string& type);

// Of the channel that a build is for
bool hasAccountPanel(const std::string& agent);     // the game itself asks for the account of the SDK
bool registersBySdk(const std::string& agent);      // new accounts are the SDK's, too
bool hasCustomerService(const std::string& agent);  // of its own, which the SDK opens
bool canOnlyLogOut(const std::string& agent);       // a lost line can't be mended

}  // namespace Channels
