#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

// An error that developers have the game simulate.
struct ErrorHandlingData {
  std::string RequestPath;
  float Delay = 0;
  int32_t Code = -1;
  std::string Type;
  RECORD(ErrorHandlingData)
};
struct ErrorHandlingPersistedData {
  std::vector<ErrorHandlingData> ErrorHandlingDatas;
  RECORD(ErrorHandlingPersistedData)
};

// Stores which errors are simulated, also for the next run.
struct DebugErrorHandling {
  static constexpr const char* TOOL_SCENE_NAME = "error_handling_tool";

  static void SaveActiveErrors(const ErrorHandlingPersistedData& data);
  static std::optional<ErrorHandlingPersistedData> LoadActiveErrors();  // nullopt: what is stored can't be read
  static void DeleteActiveErrors();
  static std::optional<ErrorHandlingData> GetActiveError(const std::string& requestPath);
};

}  // namespace Quib
