#include "source/Features/Debug/Menu/DebugGenericFacade.h"

#include <fmt/format.h>

#include <set>

#include "engine/core/Frame.h"
#include "framework/Frames/EventProxy.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"
#include "source/Features/LoginCalendar/LoginCalendarService.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Interop = Kestrix::Pandrel::PandrelCheatCommandInterop;

static constexpr double _longestCheat = 10;  // seconds; the menu doesn't wait longer for a response

static Engine::Routine EndCheat(DebugGenericFacade::Done done) {
  const double end = Engine::Time::UnscaledNow() + _longestCheat;
  while (Interop::WaitForCheatToFinish && !Interop::CheatFinished && Engine::Time::UnscaledNow() < end) {
    co_await Engine::NextFrame();
  }
  done();
}

bool DebugGenericFacade::SendCheat(const std::string& cheat, Done done) {
  Interop::Reset();
  const bool isAccepted = Interop::CheatCommandHandler(cheat);
  Morvent::EventProxy::StartCoroutine(EndCheat(std::move(done)));
  return isAccepted;
}

static std::string JoinWords(const std::string& verb, const auto&... words) {
  std::string cheat = verb;
  ((cheat += fmt::format(" {}", words)), ...);
  return cheat;
}

// ---- Items

// Returns the item with that id that the player didn't have before, otherwise the one that they had. Each crate is an
// item of its own, so an old crate is never returned.
static DebugGenericFacade::Item NewestOf(const std::string& itemId, const std::set<std::string>& known) {
  for (const auto& item : The<InventoryFacade>()->GetAllItems()) {
    if (item->ItemId == itemId && !known.contains(item->PlayerItemId)) return item;
  }
  const auto old = The<InventoryFacade>()->GetItem(itemId);
  return old && old->Type == EPlayerItemType::Crate ? nullptr : old;
}

void DebugGenericFacade::RequestItemIncrement(const std::string& itemId, int32_t amount, bool sharedModel,
                                              ItemReceiver callback) {
  std::set<std::string> known;
  for (const auto& item : The<InventoryFacade>()->GetAllItems()) known.insert(item->PlayerItemId);
  const Done report = Engine::Bind(this, [itemId, known, callback] { callback(NewestOf(itemId, known)); });
  SendCheat(JoinWords("give", itemId, amount), Engine::Bind(this, [sharedModel, report] {
              if (!sharedModel) return report();
              The<InventoryFacade>()->UpdateSharedModels(report);
            }));
}

void DebugGenericFacade::RequestMultipleItems(const std::vector<std::shared_ptr<GIModel>>& items, int32_t amount,
                                              Done callback) {
  std::string cheat = "give";
  for (const auto& item : items) cheat += JoinWords("", item->Id(), amount);
  SendCheat(cheat, std::move(callback));
}

void DebugGenericFacade::RequestLevel(int32_t level, Done callback) {
  SendCheat(JoinWords("level", level), std::move(callback));
}

// ---- Characters

void DebugGenericFacade::RequestBatchCharacterUpgrade(const std::vector<std::string>& characterIds, int32_t level,
                                                      int32_t quality, int32_t evolution, int32_t promotion,
                                                      Engine::Callback<void(const Items&)> callback) {
  std::string cheat = JoinWords("raise", level, quality, evolution, promotion);
  for (const std::string& id : characterIds) cheat += " " + id;
  SendCheat(cheat, Engine::Bind(this, [characterIds, callback] {
              callback(The<InventoryFacade>()->GetItems({characterIds.begin(), characterIds.end()}));
            }));
}

void DebugGenericFacade::RequestOwnedCharacterPromotion(const std::string& characterId, int32_t amount,
                                                        ItemReceiver callback) {
  SendCheat(JoinWords("promote", characterId, amount), Engine::Bind(this, [characterId, callback] {
              The<CharacterPromotionFacade>()->RequestOwnedCharacterPromotions();
              callback(The<InventoryFacade>()->GetItem(characterId));
            }));
}

void DebugGenericFacade::RequestStatBoosts(const BoostLevels& levels, Done callback) {
  std::string cheat = "boosts";
  for (const auto& [group, categories] : levels) {
    for (const auto& [category, level] : categories) cheat += JoinWords("", group, category, level);
  }
  SendCheat(cheat, Engine::Bind(this, [callback] {
              The<StatBoostFacade>()->GetStatBoostConfig();
              callback();
            }));
}

// ---- Inbox messages

void DebugGenericFacade::RequestListInboxMessageTemplates(Engine::Callback<void(const Templates&)> onSuccess) {
  The<InboxFacade>()->GetMessages([onSuccess](const InboxFacade::Container& inbox) {
    Templates templates;
    if (inbox) {
      for (const auto& letter : inbox->Items) templates.push_back({letter->GetFormattedTitleText(), letter->Id});
    }
    onSuccess(templates);
  });
}

void DebugGenericFacade::RequestSendInboxMessage(const std::string& templateId, int64_t durationInMillis,
                                                 Done callback) {
  SendCheat(JoinWords("letter", templateId, durationInMillis / 60'000), Engine::Bind(this, [callback] {
              The<InboxServiceOnline>()->GetMessages([callback](const auto&) { callback(); }, callback);
            }));
}

// ---- Time

void DebugGenericFacade::RequestLoginCalendarSetCurrentDay(const Calendar& calendar, int32_t newIndex, Done callback) {
  RequestAllCalendars({calendar}, newIndex, std::move(callback));
}

void DebugGenericFacade::RequestAllCalendars(const std::vector<Calendar>& calendars, int32_t newIndex, Done callback) {
  std::string cheat = JoinWords("day", newIndex);
  for (const Calendar& calendar : calendars) cheat += " " + calendar->EventId;
  SendCheat(cheat, Engine::Bind(this, [callback] { The<LoginCalendarService>()->RequestEvaluate(false, callback); }));
}

void DebugGenericFacade::RequestTime(int32_t minutes, Done callback) {
  SendCheat(JoinWords("minutes", minutes), std::move(callback));
}

// ---- Modes

void DebugGenericFacade::RequestMaximizeTierStars() {
  SendCheat("stars", Engine::Bind(this, [] { The<CampaignBattleModeFacade>()->UpdateCampaignsInfo({}); }));
}

// The cheat changes the towers on the server, so the game has to request them again.
bool DebugGenericFacade::SendTowerCheat(const std::string& action) {
  return SendCheat("tower " + action, [] {
    const auto towers = The<EnduranceTowerFacade>();
    for (const auto& event : towers->GetSortedActiveEventInfos()) {
      towers->SetStateCacheOutdated(event->Id());
      towers->GetState(event->Id());
    }
  });
}
void DebugGenericFacade::RequestEnduranceTowerExhaustAllCharacters() { SendTowerCheat("exhaust"); }
void DebugGenericFacade::RequestEnduranceTowerReviveAllCharacters() { SendTowerCheat("revive"); }
bool DebugGenericFacade::ToggleEnableEnduranceTowerStages() {
  if (SendTowerCheat(_areTowersOpen ? "close" : "open")) _areTowersOpen = !_areTowersOpen;
  return _areTowersOpen;
}

// ---- The tutorial

static Engine::Routine SkipTutorial() {
  static constexpr double longest = 60;  // seconds; the intro can't be skipped
  const double end = Engine::Time::UnscaledNow() + longest;
  while (Engine::Time::UnscaledNow() < end) {
    const auto tutorial = The<TutorialFacade>();
    if (!tutorial || tutorial->OnRailsTutorialCompleted()) co_return;
    TutorialManagerV2::CompleteAllSubsteps();
    co_await Engine::NextFrame();
  }
}
void DebugGenericFacade::RequestSkipFtue() { Morvent::EventProxy::StartCoroutine(SkipTutorial()); }

}  // namespace Quib
