#include "framework/Messaging/DebugMessenger.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Morvent {

using Engine::Severity;

DESCRIBE(DebugMessenger::DebugSetting, void, DebugId, Active, ActiveInDevBuild);
DESCRIBE(DebugMessenger, Engine::Component, DebugSettings);

static void Write(Severity level, std::string_view msg, const Engine::Ref<Engine::Object>& sender) {
  Engine::Log::Write({level, std::string(msg), "", sender});
}

// Writes the unformatted text if formatting fails.
static void WriteFormat(Severity level, std::string_view msg, const Engine::ValueList& parameters,
                        const Engine::Ref<Engine::Object>& sender) {
  std::string text(msg);
  try {
    text = Engine::FormatList(msg, parameters);
  } catch (const Engine::FormatError&) {}
  Write(level, text, sender);
}

bool DebugMessenger::CheckDebugActivation(const std::string& debugId) {
  if (!_instance) return false;
  for (const DebugSetting& setting : _instance->DebugSettings) {
    if (setting.DebugId == debugId) return setting.Active;
  }
  _instance->DebugSettings.push_back({debugId, true});
  return false;
}

void DebugMessenger::Log(std::string_view msg, const Engine::Ref<Engine::Object>& sender) {
  Write(Severity::Info, msg, sender);
}
void DebugMessenger::LogWarning(std::string_view msg, const Engine::Ref<Engine::Object>& sender) {
  Write(Severity::Warning, msg, sender);
}
void DebugMessenger::LogError(std::string_view msg, const Engine::Ref<Engine::Object>& sender) {
  Write(Severity::Error, msg, sender);
}

void DebugMessenger::LogPlainFormat(std::string_view msg, const Engine::ValueList& parameters,
                                    const Engine::Ref<Engine::Object>& sender) {
  WriteFormat(Severity::Info, msg, parameters, sender);
}
void DebugMessenger::LogPlainWarningFormat(std::string_view msg, const Engine::ValueList& parameters,
                                           const Engine::Ref<Engine::Object>& sender) {
  WriteFormat(Severity::Warning, msg, parameters, sender);
}
void DebugMessenger::LogPlainErrorFormat(std::string_view msg, const Engine::ValueList& parameters,
                                         const Engine::Ref<Engine::Object>& sender) {
  WriteFormat(Severity::Error, msg, parameters, sender);
}

void DebugMessenger::WriteTyped(Severity level, const Engine::Ref<Engine::Object>& sender, const std::string& type,
                                std::string_view msg, Engine::ValueList parameters) {
  while (parameters.size() < 4) parameters.push_back(0);
  WriteFormat(level, "[" + type + "] " + std::string(msg), parameters, sender);
}

}  // namespace Morvent
