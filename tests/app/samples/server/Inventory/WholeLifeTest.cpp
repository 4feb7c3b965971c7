// A long life of one player who does everything that the game offers. After each action the player must be at home, and
// the game must match the server. Unless errors are simulated, the server must accept everything that the game allows.
// LONG_RUNS=1 makes it longer.
#include <random>

#include "app/samples/server/Ads.h"
#include "app/samples/server/Alliances.h"
#include "app/samples/server/LoginCalendars.h"
#include "engine/core/Log.h"
#include "sdk/qa/TargetFinder.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/Alliance/AllianceCheckInEventInfo.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"
#include "tests/app/samples/server/Crates/CrateActions.h"
#include "tests/app/samples/server/Inventory/Evening.h"
#include "tests/support/RandomLives.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using Random = std::mt19937;

std::string _story;  // for messages: all actions so far

template <class T>
Engine::Ref<T> Service() {
  return Find<ClientServices>()->Get<T>();
}
// Calls `act` for a random one of the things for which `may` returns true.
template <class Things, class Act>
void WithSome(Random& random, Things things, Act act, auto may) {
  std::erase_if(things, [&](const auto& one) { return !may(one); });
  if (!things.empty()) act(things[random() % things.size()]);
}
std::shared_ptr<CharacterDataInfo> SomeCharacter(Random& random) {
  const auto all = Find<CharacterFacade>()->GetUnlockedCharactersList();
  return all[random() % all.size()];
}

// ---- Actions on screens

// Taps these targets one after the other, if they are visible. Of several equal ones it taps a random one.
void TapThrough(Random& random, std::initializer_list<std::string> targets) {
  for (const std::string& target : targets) {
    const auto positions = Kestrix::Pandrel::TargetFinder::Places(target);
    if (positions.empty()) continue;
    Hands::TapAt(positions[random() % positions.size()]);
    Hands::Wait();
  }
}
void RaiseBoost(Random& random) {
  const bool isWar = random() % 2;
  Town::GoTo(isWar ? "StatBoostV2" : "StatBoost");
  TapThrough(random, {isWar ? "WAR BOOSTS" : "ARENA BOOSTS", "Boost"});
  TapThrough(random, {"Buy", "Upgrade", random() % 2 ? "Plus" : "Next", "Buy", "Upgrade"});
}
std::string NameOf(const std::shared_ptr<CharacterDataInfo>& hero) {
  return GetLocalizedCharacterName(hero->GameItem->Name());
}
void OpenSomeCharacter(Random& random) {
  // The button at home opens the tab that was used last, the second tap that of the heroes.
  TapThrough(random, {"Heroes", "Heroes", NameOf(SomeCharacter(random))});
}
void LevelUpCharacter(Random& random) {
  OpenSomeCharacter(random);
  switch (random() % 3) {
    case 0:
      return TapThrough(random, {"Level up", "Plus", random() % 2 ? "Plus" : "Small potion", "Level up"});
    case 1:
      return TapThrough(random, {"Rank up"});
    default:
      TapThrough(random, {"Evolve", "Evolve"});
  }
}
void SaveATeam(Random& random) {
  TapThrough(random, {"Heroes", "Teams", "My teams", "New team", "Add a hero", NameOf(SomeCharacter(random)),
                      "Add a hero", NameOf(SomeCharacter(random)), "SAVE", "OK"});
}
void ChangeAGadget(Random& random) {
  OpenSomeCharacter(random);
  TapThrough(random, {"Gadgets", "All gadgets", "Show all", "Show equipped", "ListedGadget"});
  switch (random() % 4) {
    case 0:
      return TapThrough(random, {"Favorite"});
    case 1:
      return TapThrough(random, {"LevelUp", "LevelUpButton"});
    case 2:
      if (Service<GadgetService>()->GetPlayerGadgets().size() < 5) return;
      return TapThrough(random, {"Recycle", "Cell", "RecycleButton", "Yes"});
    default:
      TapThrough(random, {"Equip", "Remove", "Swap", "Confirm"});
  }
}

// ---- Actions at home

void Buy(Random& random) {
  std::vector<std::shared_ptr<StoreViewData>> tabs;
  Find<StoreFacade>()->GetStoreTabList(tabs);
  std::vector<StoreFacade::Card> cards;
  for (const auto& tab : tabs) Find<StoreFacade>()->GetStoreProductList(tab->StoreId, cards);
  WithSome(
      random, cards, [](const auto& card) { card->PurchaseProductAction({}); },
      [](const auto& card) {
        const bool isSoldOut = card->PromotionProduct && card->RemainingPurchases == 0;
        // Excludes everything that costs real money.
        return !isSoldOut && (card->CostItem || card->PromotionProduct) && card->CanPurchaseFunc();
      });
}
void ClaimQuest(Random& random) {
  const auto goals = Service<DailyGoalsAndQuestsService>();
  auto quests = Service<EventQuestServiceOnline>()->GetQuestsCached(false);
  for (const auto& list : {goals->CachedDailyGoals, goals->CachedQuests}) {
    quests.insert(quests.end(), list.begin(), list.end());
  }
  WithSome(
      random, quests, [&](const auto& quest) { goals->ClaimQuest(quest, {}); },
      [](const auto& quest) {
        return quest && quest->State == EGoalQuestState::Claimable && quest->PremiumRewards.empty();
      });
}
void ReadMail(Random& random) {
  Find<InboxFacade>()->GetMessages([&random](const InboxFacade::Container& mail) {
    if (!mail || mail->Items.empty()) return;
    const auto letter = mail->Items[random() % mail->Items.size()];
    if (random() % 2) return Find<InboxFacade>()->ReadMessage(letter);
    using enum EInboxMessageStatus;
    const bool isOpen = letter->MessageStatus == Read || letter->MessageStatus == Unread;
    if (isOpen && !letter->ClaimableItems.empty()) Find<InboxFacade>()->Claim(letter, {}, {});
  });
}
void TalkToFriends(Random& random) {
  const auto alliances = Find<AllianceFacade>();
  if (!alliances->IsPlayerInAlliance())
    return alliances->CreateAlliance({.Name = "Owls" + std::to_string(random() % 1000)}, {}, {});
  if (random() % 6 == 0) return alliances->LeaveDisbandAlliance({});
  const std::string channel =
      Find<ChatFacade>()->GetChannelName(EChannelCategory::Alliance, alliances->GetCurrentAllianceId());
  if (!Find<ChatFacade>()->GetStoredMessages(channel)) return Find<ChatFacade>()->SubscribeToChannel(channel, true);
  if (random() % 2) return Find<ChatFacade>()->SendChatMessage(channel, "hello");
  const auto events = Find<AllianceCheckInFacade>()->GetCheckInEvents(true);
  const bool isOpen =
      !events.empty() && events[0]->AllianceCheckInState.CheckInState != EAllianceCheckInActionState::Done;
  if (isOpen) Find<AllianceCheckInFacade>()->ClaimOrCheckIn(events[0]->Id, {});
}
void PlayCampaign(Random& random) {
  const auto facade = Find<CampaignBattleModeFacade>();
  std::vector<std::shared_ptr<StageInfo>> stages;
  for (const auto& campaign : facade->Campaigns()) {
    for (const auto& chapter : campaign->Chapters) {
      for (const auto& act : chapter->Acts) stages.insert(stages.end(), act->Stages.begin(), act->Stages.end());
    }
  }
  const bool isRefreshing = random() % 2;
  WithSome(
      random, stages,
      [&](const auto& stage) { isRefreshing ? void(facade->RefreshStage(stage)) : facade->StageAutoWin(stage); },
      [&](const auto& stage) {
        return stage->AlreadyBeatenStage() && (!isRefreshing || stage->RemainingCompletionsInPeriod == 0);
      });
}
void ClaimStandings(Random& random) {
  EventLeaderboardFacade::Leaderboards all;
  Find<EventLeaderboardFacade>()->GetEventLeaderboards(all, true, true);
  WithSome(
      random, all, [](const auto& event) { Find<EventLeaderboardFacade>()->StartClaim(event); },
      [](const auto& event) { return event->State == EEventLeaderboardState::Claim; });
}
void ClaimTournaments(Random&) {
  const auto arena = Find<ArenaTournamentFacade>();
  for (const auto& tournament : arena->GetArenaTournamentListOrderedByPriority()) {
    if (arena->GetState(*tournament) == ETournamentState::Claimable) arena->RequestClaimTournamentRewards(tournament);
  }
}
void ClaimDefence(Random&) {
  const auto log = Find<BattleLogFacade>();
  if (log->HasCompetitivePlayDefenseLog()) log->ClaimDefenderReward(log->GetCachedDefenseLogs()[0]);
}
void ClaimAchievements(Random&) {
  for (const auto& event : Find<ZaphEventFacade>()->GetCachedEvents()) {
    for (const auto& achievement : event->BattleAchievements) {
      const auto* statuses = event->GetCachedBattleAchievementStatusList(achievement->Id());
      const auto isDue = [&](const auto& status) {
        return !status.second && event->BattleAchievementsRewards.contains({achievement->Id(), status.first});
      };
      const bool isThere = statuses && std::ranges::any_of(*statuses, isDue);
      if (isThere) Find<ZaphEventFacade>()->ClaimBattleAchievement(event, achievement->Id(), {}, {});
    }
  }
}

struct Action {
  const char* Name;
  void (*Do)(Random& random);
  bool Waits = false;  // the screen allows nothing else until the server has responded
};
constexpr Action _actions[] = {
    {"evening", [](Random& random) { Actions[2 + random() % 2](); }},  // unlocks a character, or opens a crate
    {"crates",
     [](Random& random) {
       const auto& [name, act] = CrateActions[random() % std::size(CrateActions)];
       _story += name;
       act(random);
     },
     true},
    {"buys", &Buy, true},
    {"gadget", &ChangeAGadget},
    {"boost", &RaiseBoost},
    {"grows", &LevelUpCharacter, true},
    {"team", &SaveATeam},
    {"atoms",
     [](Random&) {
       const auto atoms = Find<TuneUpsFacade>();
       if (!atoms->GetMaxedOutCharacters().empty()) atoms->RequestCollectAtoms({}, {});
     }},
    {"favourite",
     [](Random& random) {
       Find<CollectionFacade>()->UpdateCharacterFavoriteStatus(SomeCharacter(random)->GameItemId(), random() % 2);
     }},
    {"quest", &ClaimQuest},
    {"all quests",
     [](Random&) {
       const auto events = Service<EventQuestServiceOnline>();
       if (events->BattlePass && events->BattlePass->HasClaimableQuest()) events->ClaimAllBattlePassQuests({}, {});
     }},
    {"calendar",
     [](Random& random) {
       WithSome(
           random, Find<LoginCalendarFacade>()->GetCalendars(),
           [](const auto& calendar) { Find<LoginCalendarFacade>()->RequestClaimDrop(calendar); },
           [](const auto&) { return true; });
     }},
    {"mail", &ReadMail},
    {"friends", &TalkToFriends, true},
    {"campaign", &PlayCampaign},
    {"standings", &ClaimStandings, true},
    {"tournaments", &ClaimTournaments, true},
    {"defence", &ClaimDefence, true},
    {"achievements", &ClaimAchievements, true},
};

// ---- The player's life

struct WholeLife : EveningTest {
  bool IsUnlucky = false;  // in one out of three actions a call fails

  void Disturb(Random& random) {
    static constexpr const char* paths[] = {"/recipe/",      "/crate/",       "/store/",     "/gadgets/",
                                            "/battle/",      "/promotion/",   "/statboost/", "/campaign/",
                                            "/playermodel/", "/sharedmodel/", "/alliance/",  "/quests2/",
                                            "/inbox/",       "/team/",        "/zaph/",      "/enduranceTower/"};
    static constexpr Samples::Fault quick[] = {Samples::Fault::Refused, Samples::Fault::Fails, Samples::Fault::Broken,
                                               Samples::Fault::Swallowed, Samples::Fault::Garbled};
    if (!IsUnlucky || random() % 3 != 0) return;
    const std::string path = paths[random() % std::size(paths)];
    const Samples::Fault fault = quick[random() % std::size(quick)];
    _story += "(" + path + " " + Engine::EnumName(fault) + ") ";
    Server.InjectFault(path, fault, 1 + int32_t(random() % 2));
  }
  bool ComeHome() {  // from wherever a battle or a failure has led
    for (int32_t i = 0; i < 4; ++i) {
      if (GoHome(1500)) return true;
      if (State() == GameState::Home) Find<BackButtonFacade>()->GoHome();
    }
    return false;
  }
  void Restock() {
    PlayedModes::Restock();
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& held : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      held.Quantity = held.Quantity + 1'000;
    }
    Inventory()->UpdatePlayerModels({});
    Rest();
  }
  void Fight(Random& random) {
    const PlayedMode& mode = FoughtModes[random() % std::size(FoughtModes)];
    if (mode.Name == "war" && Find<AllianceWarsFacade>()->GetWarPhase() == EAllianceWarsPhase::OutOfWar) return;
    _story += mode.Name + " ";
    Server.ClearFaults();
    mode.Prepare(*this);
    Disturb(random);
    ModePlayer::Stage = mode.Stage;
    const bool isFought = PlayedModes::Fight(mode.Name);
    Server.ClearFaults();
    EXPECT_TRUE(isFought || IsUnlucky || Server.Time() > Midnight + 3 * Day) << Present();  // no event ends before
    ModePlayer::GiveUp();
    if (State() == GameState::Pranking) EXPECT_TRUE(Leave() || IsUnlucky) << Present();
  }
  void Pass(Random& random) {  // sleeps and returns
    static constexpr int64_t times[] = {Minute, Hour, 9 * Hour, 30 * Hour};
    const size_t time = random() % std::size(times);
    _story += "sleeps" + std::to_string(time) + " ";
    Sleep(times[time]);
    Play(3);  // until the game knows the new time
    auto world = Server.World();
    if (!world->Of<Samples::War>().Alliances.empty()) {
      Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());
    }
  }
  std::string Present() {  // for messages: where the player is stuck
    std::string present = Faults() + _story + "\nin " + Engine::EnumName(State()) + ", shown:";
    for (const auto& state : Morvent::UIManager::Instance().CurrentStates()) present += " " + state;
    present += " " + Texts();
    present += "\nasked last:";
    const auto paths = Server.RequestedPaths();
    for (size_t i = paths.size() - std::min<size_t>(paths.size(), 10); i < paths.size(); ++i) present += " " + paths[i];
    return present;
  }
  std::string Faults() {  // the log's messages about the server and about errors
    std::string faults;
    for (const Engine::LogLine& line : Engine::Log::Lines()) {
      const bool isFailure =
          line.Level == Engine::Severity::Error || line.Text.starts_with("The sample server rejects");
      if (line.Level == Engine::Severity::Exception || (isFailure && !IsUnlucky)) faults += line.Text + "\n";
    }
    Engine::Log::Clear();
    return faults;
  }
  void Live(uint32_t seed) {
    Random random(seed);
    _story = "\n";
    Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
    ASSERT_TRUE(Begin(Midnight + 10 * Hour));
    const int32_t length = getenv("LONG_RUNS") ? 200 : 25;
    for (int32_t step = 0; step < length && !HasFailure(); ++step) {
      ASSERT_TRUE(ComeHome()) << Present();
      if (step % 25 == 0) Restock();
      Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["GACHA"] = 1;
      Morvent::UIManager::Instance().DisableLayer(1);  // closes popups
      const size_t kind = random() % 12;
      bool waits = random() % 3 != 0;
      if (kind == 0) {
        _story += "restarts ";
        ASSERT_TRUE(Begin(Server.Time())) << Present();
      } else if (kind == 1) {
        _story += "resets ";
        Reset();
        App->FramesUntil([] { return State() != GameState::Home; });
      } else if (kind == 2) {
        Pass(random);
      } else if (kind < 6) {
        Fight(random);
      } else {
        const Action& action = _actions[random() % std::size(_actions)];
        _story += std::string(action.Name) + " ";
        Disturb(random);
        action.Do(random);
        waits |= action.Waits;
      }
      App->Frames(int32_t(random() % 30));
      if (!waits) continue;
      Rest();
      Server.ClearFaults();
      ASSERT_TRUE(ComeHome()) << Present();
      Rest();
      App->FramesUntil([this] { return Differences().empty(); }, 1500);
      EXPECT_EQ(Differences(), Things()) << _story;
      EXPECT_EQ(Find<AllianceFacade>()->GetCurrentAllianceId(), Server.Player()->Of<Samples::Membership>().AllianceId)
          << _story;
      EXPECT_EQ(Faults(), "") << _story;
    }
  }
  void TestBody() override {}
};

void LiveSome(bool isUnlucky) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(1, 20, [isUnlucky](uint32_t seed) {
    WholeLife life;
    life.IsUnlucky = isUnlucky;
    life.Live(seed);
  });
}
TEST(WholeLifeTest, TheServerAcceptsEverythingTheGameAllows) { LiveSome(false); }
TEST(WholeLifeTest, AfterRandomErrorsTheGameMatchesTheServer) { LiveSome(true); }

}  // namespace
}  // namespace Quib
