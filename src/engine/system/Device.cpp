/*
 * Supplies a RecordedDevice as the default and rounds the clock to whole milliseconds: 1.0006 s
 * gives 1001.
 */
#include "engine/system/Device.h"

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/system/RecordedDevice.h"

std::shared_ptr<Device> Device::MakeDefault() {
    return std::make_shared<RecordedDevice>();
}

int64_t Device::UnixMilliseconds() const {
    return ToInt64(std::round(Time::DeviceNow() * 1000));
}
