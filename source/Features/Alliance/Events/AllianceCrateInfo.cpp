#include "source/Features/Alliance/Events/AllianceCrateInfo.h"

#include <ranges>

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceCrateInfoPopupContext.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/Crates/OpenCrateContextData.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

AllianceCrateInfo AllianceCrateInfo::Of(const std::shared_ptr<PlayerItemAllianceEvent>& event) {
  AllianceCrateInfo info{.EventPlayerItem = event, .EventGameItem = event->GetGameItem<GIAllianceEvent>()};
  const auto rewards = info.EventGameItem ? info.EventGameItem->Rewards() : GIAllianceEvent::CratesByScore();
  if (rewards.empty()) return info;
  const auto& alliance = The<AllianceFacade>()->PlayerItemAlliance;
  if (const auto shared = alliance ? alliance->GetEvent(event->ItemId) : nullptr) {
    const auto scores = std::views::keys(rewards);
    info.CurrentRewardTier = AllianceFacade::GetCurrentAllianceEventRewardTier(*shared, {scores.begin(), scores.end()});
  }
  if (event->GetCurrentState() == ELiveOpsEventState::Preview) {
    info.GICrate = std::prev(rewards.end())->second;
  } else {
    info.GICrate = info.CrateAt(true);
  }
  return info;
}

std::shared_ptr<GICrate> AllianceCrateInfo::CrateAt(bool isReached) const {
  if (!CurrentRewardTier) return nullptr;
  const auto rewards = EventGameItem->Rewards();
  const bool hasOne = isReached && CurrentRewardTier->Level > 0;
  const auto crate = rewards.find(hasOne ? CurrentRewardTier->StartScore : CurrentRewardTier->EndScore);
  return crate == rewards.end() ? nullptr : crate->second;
}

// Opens the crate's popup once the response has listed its contents.
void AllianceCrateInfo::Claim() const {
  const auto open = [crate = GICrate, lock = UIManagerUtils::Lock(true)](const AllianceFacade::Drops& drops) {
    if (!crate || drops.empty()) return;
    Morvent::UIManager::Instance().ChangeState(
        UIStateConstants::CRATES_POPUP,
        OpenCrateContextData{.CrateItem = crate, .IsOpening = true, .Rewards = drops, .LeadsHome = false});
  };
  The<AllianceFacade>()->ClaimReward(EventPlayerItem, open);
}

void AllianceCrateInfo::Explain() const {
  The<InfoButtonFacade>()->ShowInfoPopup(
      AllianceCrateInfoPopupContext{EventPlayerItem, [event = EventPlayerItem] { Of(event).Claim(); }});
}

}  // namespace Quib
