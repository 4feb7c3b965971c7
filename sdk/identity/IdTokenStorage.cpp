#include "sdk/identity/IdTokenStorage.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

using Engine::Preferences;

static const std::string _tokenKey = "KestrixId.IdToken", _timeKey = "KestrixId.IdTokenTime";

std::string IdTokenStorage::IdToken() {
  // Always read first, since this moves a token stored by an earlier version from the plain preferences to the
  // protected ones.
  std::string token = ProtectedPlayerPrefs().GetString(_tokenKey);
  auto time = Engine::DateTime::Parse(Preferences::Plain().GetText(_timeKey, "").value());
  if (!time) return "";
  // Negative if the clock has been set back since. The player then stays signed in, since signing out needs the token.
  const double age = (Engine::Time::Utc() - time->ToUtc()).Seconds();
  return age > KestrixIdConfig::Current()._authBrowserSessionDurationSeconds ? "" : token;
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
