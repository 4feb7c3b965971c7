#include "sdk/identity/IdTokenStorage.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/Utilities.h"
#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

using Engine::Preferences;

static const std::string _tokenKey = "KestrixId.IdToken", _timeKey = "KestrixId.IdTokenTime";

std::string IdTokenStorage::IdToken() {
  // Read first, valid or not: what an earlier version left in the plain preferences moves to the protected ones.
  std::string token = ProtectedPlayerPrefs().GetString(_tokenKey);
  auto time = Engine::DateTime::Parse(Preferences::Plain().GetText(_timeKey, "").value());
  const double session = KestrixIdConfig::Current()._authBrowserSessionDurationSeconds;
  return time && DateTimeExt::IsRecent(time->ToUtc(), session) ? token : "";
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
