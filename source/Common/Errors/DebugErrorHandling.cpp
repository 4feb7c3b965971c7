#include "source/Common/Errors/DebugErrorHandling.h"

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/files/Preferences.h"

namespace Quib {

DESCRIBE(ErrorHandlingData, void, RequestPath, Delay, Code, Type);
DESCRIBE(ErrorHandlingPersistedData, void, ErrorHandlingDatas);

static const std::string _key = "DebugActiveErrors";  // whatever the server environment

void DebugErrorHandling::SaveActiveErrors(const ErrorHandlingPersistedData& data) {
  Engine::Preferences::Plain().SetText(_key, Engine::Json::Write(data));
}

void DebugErrorHandling::DeleteActiveErrors() { Engine::Preferences::Plain().Remove(_key); }

std::optional<ErrorHandlingPersistedData> DebugErrorHandling::LoadActiveErrors() {
  std::string stored = Engine::Preferences::Plain().GetText(_key).value_or("");
  if (stored.empty()) return ErrorHandlingPersistedData();
  try {
    return Engine::Json::Read<ErrorHandlingPersistedData>(stored);
  } catch (const Engine::Error&) { return std::nullopt; }
}

std::optional<ErrorHandlingData> DebugErrorHandling::GetActiveError(const std::string& requestPath) {
  for (const ErrorHandlingData& active : LoadActiveErrors().value_or(ErrorHandlingPersistedData()).ErrorHandlingDatas) {
    if (active.RequestPath == requestPath) return active;
  }
  return std::nullopt;
}

}  // namespace Quib
