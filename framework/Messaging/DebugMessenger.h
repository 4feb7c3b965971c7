#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "framework/Locator/SingletonBehaviour.h"

namespace Morvent {

// The framework's own lines in the log, and named switches for whoever wants to ask before writing one. The lines
// themselves heed no switch. A sender is whoever writes, `this` or null; it becomes the context of the line.
class DebugMessenger : public SingletonResourceBehaviour<DebugMessenger> {
 public:
  struct DebugSetting {
    std::string DebugId;
    bool Active = false, ActiveInDevBuild = false;
    RECORD(DebugSetting)
  };
  std::vector<DebugSetting> DebugSettings;

  // The first question for an unknown switch adds it and is answered with false, later ones with true.
  static bool CheckDebugActivation(const std::string& debugId);
  template <class T>
  static bool CheckDebugActivation() {
    return CheckDebugActivation(Engine::TypeName<T>());
  }

  // Writes the text as it stands.
  static void Log(std::string_view msg, const Engine::Ref<Engine::Object>& sender = {});
  static void LogWarning(std::string_view msg, const Engine::Ref<Engine::Object>& sender = {});
  static void LogError(std::string_view msg, const Engine::Ref<Engine::Object>& sender = {});

  // "[Sender] " and the text with up to four parameters in the places {0} to {3}; places without one show 0.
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

  // The text with the parameters in their places, and nothing in front.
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
