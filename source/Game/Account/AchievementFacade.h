#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

enum class ESocialProfileAuthenticationResult : int32_t;

// What the player has achieved, for the platform that the game runs on.
class AchievementFacade : public Engine::Object, public Morvent::Singleton<AchievementFacade> {
 public:
  // A player who is signed out is asked to sign in first.
  static void ReportAchievement(const std::string& achievementId);
  static void ShowAchievementUI();

 private:
  friend Morvent::Singleton<AchievementFacade>;
  AchievementFacade() = default;
  void HandleSignIn(ESocialProfileAuthenticationResult result);

  std::vector<std::string> _waiting;  // achievements that wait for the sign-in; dropped if it fails
};

}  // namespace Quib
