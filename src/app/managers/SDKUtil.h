// Calls and events of the channel's SDK, other than login.
#pragma once

#include <string>

namespace SDKUtil {

/// Registers the SDK callbacks: a logout returns to the login screen, and other reports are dispatched as
/// events.
void init();
/// Reports the role to the channel. `kind` is a constant of `AgentConfig`.
void recordRoleInfo(const std::string& kind);

// Share the game on social networks.
void ShareWx();
void ShareWxZone();
void ShareNewsLocal();
void ShareQZone();

void FaceBookLogin();

}  // namespace SDKUtil
