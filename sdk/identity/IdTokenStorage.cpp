#include "sdk/identity/IdTokenStorage.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "engine/files/Preferences.h"
#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

using Engine::Preferences;

static const std::string _tokenKey = "KestrixId.IdToken", _timeKey = "KestrixId.IdTokenTime";

// An earlier version kept the token where everybody could read it.
static void ProtectOldToken() {
  auto old = Preferences::Plain().GetText(_tokenKey);
  if (!old) return;
  Preferences::Protected().SetText(_tokenKey, old);
  Preferences::Plain().Remove(_tokenKey);
  Preferences::Save();
}

std::string IdTokenStorage::IdToken() {
  ProtectOldToken();
  auto time = Engine::DateTime::Parse(Preferences::Plain().GetText(_timeKey, "").value());
  if (!time) return "";
  double age = (Engine::Time::Utc() - time->ToUtc()).Seconds();
  if (age > KestrixIdConfig::Current()._authBrowserSessionDurationSeconds) return "";
  return Preferences::Protected().GetText(_tokenKey, "").value();
}

void IdTokenStorage::SetIdToken(const std::string& token) {
  Preferences::Plain().Remove(_tokenKey);
  if (token.empty()) {
    Preferences::Protected().Remove(_tokenKey);
    Preferences::Plain().Remove(_timeKey);
  } else {
    Preferences::Protected().SetText(_tokenKey, token);
    Preferences::Plain().SetText(_timeKey, Engine::Time::Utc().ToLocal().Text("o"));
  }
  Preferences::Save();
}

}  // namespace Kestrix::Identity
