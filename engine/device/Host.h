#pragma once

#include <string>

namespace Engine {

struct DeviceFacts;

// What this machine tells of itself; the window adds its screen and who draws. What it doesn't know stays as it is.
// A test gives another folder in place of the system's root.
void DescribeHost(DeviceFacts& facts, const std::string& root = "");

}  // namespace Engine
