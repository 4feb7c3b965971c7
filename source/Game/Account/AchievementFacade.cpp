#include "source/Game/Account/AchievementFacade.h"

#include "source/Game/Account/AccountSystem.h"

namespace Quib {

static ISocialProfile& Profile() { return AccountSystem::Instance().SocialProfile(); }

void AchievementFacade::ReportAchievement(const std::string& achievementId) {
  if (achievementId.empty()) return;
  if (Profile().IsAuthenticated()) return Profile().ReportAchievement(achievementId);
  Instance()._waiting.push_back(achievementId);
  const auto listener = Engine::Bind<&AchievementFacade::HandleSignIn>(&Instance());
  Profile().OnAuthenticationResult().Remove(listener);
  Profile().OnAuthenticationResult().Add(listener);
  Profile().Authenticate();
}

void AchievementFacade::HandleSignIn(ESocialProfileAuthenticationResult result) {
  Profile().OnAuthenticationResult().Remove(Engine::Bind<&AchievementFacade::HandleSignIn>(this));
  for (const std::string& achievementId : std::exchange(_waiting, {})) {
    if (result == ESocialProfileAuthenticationResult::Success) Profile().ReportAchievement(achievementId);
  }
}

void AchievementFacade::ShowAchievementUI() { Profile().ShowAchievementUI(); }

}  // namespace Quib
