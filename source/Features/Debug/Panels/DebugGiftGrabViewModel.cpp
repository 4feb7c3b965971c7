/*
 * Shows the player's progress in the gift game and offers buttons to refresh it and to enter the
 * game. HandleEnable writes the status and subscribes to its updates, each of which rewrites the
 * text through ShowStatus. The methods look the facade up anew each time and do without it if it
 * is null.
 */
#include "source/Features/Debug/Panels/DebugGiftGrabViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DebugGiftGrabViewModel, ViewModel, Status, Evaluate, Enter);

void DebugGiftGrabViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  ShowStatus();
  const auto game = The<GiftGrabFacade>();
  if (!game) return;  // before the login
  const auto show = Engine::Bind<&DebugGiftGrabViewModel::HandleStatus>(this);
  // Removed first, so that enabling the panel again doesn't leave two subscriptions.
  game->OnGiftGrabPlayerStatusUpdated.Remove(show);
  game->OnGiftGrabPlayerStatusUpdated.Add(show);
}

void DebugGiftGrabViewModel::ShowStatus() {
  const auto game = The<GiftGrabFacade>();
  const auto status = game ? game->CurrentStatus() : nullptr;
  const auto rules = game ? game->CurrentConfig() : nullptr;
  if (!status || !rules) {
    Status = "The player can't play now.";
    return;
  }
  // With 2 of 3 runs played, 1 bust and a run open, this reads: 2 of 3 runs in this period, 1
  // busts, one is under way.
  Status = StringUtils::TryFormat("{0} of {1} runs in this period, {2} busts", status->TimesPlayed,
                                  rules->MaxPlaysPerPeriod, status->BustsTaken) +
           (status->IsGiftGrabRunning ? ", one is under way" : "");
}

void DebugGiftGrabViewModel::Evaluate() {
  if (const auto game = The<GiftGrabFacade>()) game->RequestEvaluateGiftGrab(false);
}

void DebugGiftGrabViewModel::Enter() {
  const auto game = The<GiftGrabFacade>();
  // Checked before the debug layer goes, so the panel stays open if there is no status.
  if (!game || !game->CurrentStatus()) return;
  Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  game->TryToEnterGiftGrab({}, {});
}

}  // namespace Quib
