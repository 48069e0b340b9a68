/*
 * Passes the device layer's model name and battery level to the screens.
 */
#include "app/common/DeviceUtil.h"

#include "engine/device/Device.h"

std::string DeviceUtil::GetMobileName() { return pv::Device::answers().model; }

int DeviceUtil::GetPower() { return pv::Device::battery(); }
