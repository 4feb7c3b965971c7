/*
 * Passes messages of any kind to the engine's log as text. LogFile and LogAnalytics add the
 * caller's tags through DebugLogHelper and end in Log, and both use FormatDictionaryForLog to make
 * maps readable.
 */
#include "source/Common/Logging/QuibDebug.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Util/TypeFormat.h"

namespace Quib {

void QuibDebug::Log(const Engine::Any& message) { Engine::Log::Info(message.ToText()); }
void QuibDebug::LogWarning(const Engine::Any& message) { Engine::Log::Warning(message.ToText()); }
void QuibDebug::LogError(const Engine::Any& message) { Engine::Log::Error(message.ToText()); }
void QuibDebug::LogWarningWithContext(const Engine::Any& message, Engine::Ref<Engine::Object> context) {
  Engine::Log::Warning(message.ToText(), std::move(context));
}

std::string QuibDebug::FormatDictionaryForLog(const Engine::Any& dictionary) {
  std::string text;
  // An empty map gives an empty text, before its table is asked for.
  if (dictionary.Count() == 0) return text;
  // An empty value has no kind to name, so it is shown as ''.
  auto kindOf = [](const Engine::Any& value) {
    return value.IsNone() ? "" : TypeFormat::GetBeautifiedTypeName(value.Kind());
  };
  // Each entry takes two lines and a blank one, in the order in which the table visits them.
  dictionary.Table()->Each(dictionary.Data(), [&](const Engine::Any& key, const Engine::Any& value) {
    text += "* Key type = '" + kindOf(key) + "' | Value type = '" + kindOf(value) + "'\n";
    text += "dictionary['" + key.ToText() + "'] = '" + value.ToText() + "' \n\n";
  });
  return text;
}

void QuibDebug::LogFile(const std::string& fileName, const Engine::Any& content, std::source_location caller) {
  // A string is written as it is. Everything else is treated as a map.
  Engine::Files::Write(fileName, content.Is<std::string>() ? content.ToText() : FormatDictionaryForLog(content));
  // The location is handed on, as the default argument would name this function instead of the
  // code that called it.
  Log(DebugLogHelper::FormatWithCallerInfo("File created: '" + fileName + "'", true, caller));
}

void QuibDebug::LogAnalytics(std::string_view eventName, const Engine::Any& parameters,
                             std::string_view analyticsTarget, bool highPriority, std::source_location caller) {
  std::string message = "eventName = '" + std::string(eventName) + "' | analyticsTarget = '" +
                        std::string(analyticsTarget) + "' | highPriority = '" + (highPriority ? "True" : "False") +
                        "' | analyticsParameters (Dictionary below): \n" + FormatDictionaryForLog(parameters);
  // Here too the tags must name the outer caller.
  Log(DebugLogHelper::FormatWithCallerInfo(message, true, caller));
}

}  // namespace Quib
