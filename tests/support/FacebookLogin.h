#pragma once

#include "engine/device/Bridge.h"

namespace Quib {

// From now on Facebook accepts the player's login at once, as "fb7".
inline void LetIntoFacebook(const Engine::ValueList& permissions = {"public_profile", "email"}) {
  using Engine::Bridge;
  using Engine::ValueMap;
  Bridge::SetResponse("Facebook.IsLoggedIn", true);
  const ValueMap token{{"UserId", "fb7"}, {"TokenString", "secret"}, {"Permissions", permissions}};
  Bridge::SetResponse("Facebook.LogInWithReadPermissions", ValueMap{{"AccessToken", token}});
  Bridge::SetResponse("Facebook.RefreshCurrentAccessToken", ValueMap{{"AccessToken", token}});
  Bridge::SetResponder("Facebook.API", [](const Engine::BridgeCall& call) -> Engine::Any {
    if (call.Arguments[0].ToText().starts_with("me/picture")) return ValueMap{{"Error", "none"}};
    return ValueMap{{"name", "Robin R."}, {"email", "robin@example.org"}};
  });
}

}  // namespace Quib
