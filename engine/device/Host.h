#pragma once

namespace Engine {

struct DeviceFacts;

// What this machine tells of itself; the window adds its screen and who draws. What it doesn't know stays as it is.
void DescribeHost(DeviceFacts& facts);

}  // namespace Engine
