#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "framework/Locator/SingletonBehaviour.h"

namespace Morvent {

// Writes the framework's log messages. It also holds named switches that callers may check before logging; the
// functions here ignore them. `sender` is the object that logs, or null; it becomes the context of the message.
class DebugMessenger : public SingletonResourceBehaviour<DebugMessenger> {
 public:
  struct DebugSetting {
    std::string DebugId;
    bool Active = false, ActiveInDevBuild = false;
    RECORD(DebugSetting)
  };
  std::vector<DebugSetting> DebugSettings;

  // Returns the state of a switch. An unknown one is added as active, but this first call returns false.
  static bool CheckDebugActivation(const std::string& debugId);
  template <class T>
  static bool CheckDebugActivation() {
    return CheckDebugActivation(Engine::TypeName<T>());
  }

  // Writes the text unchanged.
  static void Log(std::string_view msg, const Engine::Ref<Engine::Object>& sender = {});
  static void LogWarning(std::string_view msg, const Engine::Ref<Engine::Object>& sender = {});
  static void LogError(std::string_view msg, const Engine::Ref<Engine::Object>& sender = {});

  // Writes "[Sender] " and the text, with up to four parameters for {0} to {3}; missing ones are shown as 0.
  template <class T, class... P>
  static void LogFormat(T* sender, std::string_view msg, const P&... parameters) {
    WriteTyped(Engine::Severity::Info, Engine::ObjectBehind(sender), Engine::TypeName<T>(), msg,
               {Engine::Any(parameters)...});
  }
  template <class T, class... P>
  static void LogWarningFormat(T* sender, std::string_view msg, const P&... parameters) {
    WriteTyped(Engine::Severity::Warning, Engine::ObjectBehind(sender), Engine::TypeName<T>(), msg,
               {Engine::Any(parameters)...});
  }
  template <class T, class... P>
  static void LogErrorFormat(T* sender, std::string_view msg, const P&... parameters) {
    WriteTyped(Engine::Severity::Error, Engine::ObjectBehind(sender), Engine::TypeName<T>(), msg,
               {Engine::Any(parameters)...});
  }

  // Writes the text with its parameters, without the sender.
  static void LogPlainFormat(std::string_view msg, const Engine::ValueList& parameters,
                             const Engine::Ref<Engine::Object>& sender = {});
  static void LogPlainWarningFormat(std::string_view msg, const Engine::ValueList& parameters,
                                    const Engine::Ref<Engine::Object>& sender = {});
  static void LogPlainErrorFormat(std::string_view msg, const Engine::ValueList& parameters,
                                  const Engine::Ref<Engine::Object>& sender = {});

  void HandleEnable() override { _instance = this; }

 private:
  static void WriteTyped(Engine::Severity level, const Engine::Ref<Engine::Object>& sender, const std::string& type,
                         std::string_view msg, Engine::ValueList parameters);
  DESCRIBED(DebugMessenger)
};

}  // namespace Morvent
