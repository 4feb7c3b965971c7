#include "sdk/core/KXLogger.h"

#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix {

static void Write(Engine::Severity level, const std::string& line) {
  bool isFailure = level == Engine::Severity::Error || level == Engine::Severity::Exception;
  bool isForDebugging = !CommonConfig::GetConfig().IsProductionMode() || Engine::Device().IsDebugBuild;
  if (isFailure || isForDebugging) Engine::Log::Write({.Level = level, .Text = line});
}

void KXLogger::LogInternal(Engine::Severity level, std::string_view message, std::string_view tag) {
  if (message.empty()) return;
  std::string line = "[KESTRIX-SDK]";
  if (!tag.empty()) line += "[" + std::string(tag) + "]";
  line += " " + std::string(message);
  Engine::RunOnMainThread([level, line] { Write(level, line); });
}

static constexpr std::pair<Engine::Severity, std::string_view> _names[] = {{Engine::Severity::Error, "error"},
                                                                           {Engine::Severity::Assert, "assert"},
                                                                           {Engine::Severity::Warning, "warning"},
                                                                           {Engine::Severity::Info, "log"}};

Engine::Severity KestrixCoreExtensions::SetLogType(std::string_view type) {
  for (const auto& [level, name] : _names) {
    if (name == Engine::ToLower(type)) return level;
  }
  return Engine::Severity::Exception;
}

std::string KestrixCoreExtensions::AsText(Engine::Severity level) {
  for (const auto& [value, name] : _names) {
    if (value == level) return std::string(name);
  }
  return "exception";
}

}  // namespace Kestrix
