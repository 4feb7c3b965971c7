#pragma once

#include <string>

namespace Engine {

struct DeviceFacts;

// Fills in what this machine knows about itself; the window adds screen and graphics. Unknown values are left
// unchanged. A test may pass another folder instead of the system's root.
void DescribeHost(DeviceFacts& facts, const std::string& root = "");

}  // namespace Engine
