// The configuration of the distribution channel: back-end URLs, keys, and the names of SDK calls.
#pragma once

#include <string>

struct AgentConfig {
  std::string centerURL;        // the central back end
  std::string loginURL;         // verifies the channel's logins
  std::string testCenterURL;    // takes the reports on package downloads
  std::string photoURL;         // hands out the players' photos
  std::string logkey;           // signs every request to the back end
  std::string speechUploadURL;  // the voice service; both end in "?"
  std::string speechDownloadURL;
  std::string yySKey;              // signs every request to the voice service
  std::string backupURLFormat;     // "%s" is a backup domain; gives the address to download from
  std::string realAgent = "test";  // the channel
  bool customService = false;      // the channel has a customer service to show
  bool inStoreReview = false;
  std::string tokenKey;  // the channel's session, after a verified login

  const std::string& getRealAgent() const { return realAgent; }
  bool canShowCustomService() const { return customService; }
  bool isInStoreReview() const { return inStoreReview; }

  // The SDK's further calls
  static constexpr const char* SDK_LOGIN_VERIFICATION = "loginVerification";
  static constexpr const char* SDK_LOGIN_SDK = "loginAccount";
  static constexpr const char* SDK_REGISTER_ACCOUNTS = "registerAccount";
  static constexpr const char* SDK_OPEN_CUSTOMERSERVICE = "customerService";
  static constexpr const char* SDK_RECORD_LEVEL_UPDATE = "levelUpdate";
};

/// The running client's configuration.
AgentConfig& agentConfig();
