// What the game tells the channel's SDK, and hears from it besides logins.
#pragma once

#include <string>

namespace SDKUtil {

/// From now on a logout that the SDK reports leads back to the login screen, and its other reports become
/// events.
void init();
/// Tells the channel of the role; `kind` is one of `AgentConfig`.
void recordRoleInfo(const std::string& kind);

// Share the game: with one friend, or with all.
void ShareWx();
void ShareWxZone();
void ShareNewsLocal();
void ShareQZone();

void FaceBookLogin();

}  // namespace SDKUtil
