#include "app/samples/server/Cheats.h"

#include <charconv>

#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Happenings.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Mail.h"
#include "app/samples/server/Promotions.h"
#include "app/samples/server/SampleServer.h"
#include "app/samples/server/StatBoosts.h"
#include "app/samples/server/Towers.h"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "framework/Locator/ServiceFactory.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"

namespace Quib::Samples {

using Kestrix::Pandrel::CustomCommandRegistry;
using Interop = Kestrix::Pandrel::PandrelCheatCommandInterop;
using Words = std::vector<std::string>;

static const std::string& Word(const Words& words, size_t place) {
  if (place >= words.size()) throw Engine::ArgumentError("An argument is missing.");
  return words[place];
}
static int32_t Number(const std::string& word) {
  int32_t number = 0;
  const char* end = word.data() + word.size();
  const auto read = std::from_chars(word.data(), end, number);
  if (read.ec != std::errc() || read.ptr != end) throw Engine::ArgumentError("Not a number: " + word);
  return number;
}

// Changes the player at the server, and lets the game reload the player's items. Before the login there is no need to:
// the game will load them anyway.
static void Change(SampleServer& server, const std::function<void(ServerCall&)>& action) {
  server.RunAsPlayer(action);
  const auto inventory = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>(true);
  if (!inventory) return;
  Interop::WaitForCheatToFinish = true;
  Interop::CheatFinished = false;
  inventory->UpdatePlayerModels([] { Interop::CheatFinished = true; });
}

// ---- Items

static auto& CharactersOf(ServerCall& call) {
  return call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
}
// Returns the player's character, and adds it if it is missing.
static Client::TPlayerCharacter& Character(ServerCall& call, const std::string& id) {
  const auto& catalogue = call.World.Of<Catalogue>().Models.CharacterListResponse->CharacterList;
  if (std::ranges::none_of(catalogue, [&](const auto& one) { return one.Id == id; })) {
    throw Engine::ArgumentError("Unknown character: " + id);
  }
  auto& characters = CharactersOf(call);
  const auto own = std::ranges::find_if(characters, [&](const auto& one) { return one.ItemId == id; });
  if (own != characters.end()) return *own;
  Client::TPlayerCharacter& character = characters.emplace_back();
  character.Id = "player_" + id;
  character.ItemId = id;
  character.Quantity = 1;
  character.Level = int16_t(1);
  character.Quality = int16_t(1);
  character.Evolution = 1;
  return character;
}

static void GiveAny(ServerCall& call, const std::string& itemId, int32_t amount) {
  const auto& models = call.World.Of<Catalogue>().Models;
  const auto isIn = [&](const auto& list) {
    return std::ranges::any_of(list, [&](const auto& one) { return one.Id == itemId; });
  };
  if (isIn(models.CharacterListResponse->CharacterList)) {
    Character(call, itemId);
  } else if (isIn(models.CrateListResponse->CrateList)) {
    for (int32_t i = 0; i < amount; ++i) GiveCrate(call, itemId);
  } else {
    Samples::Give(call, itemId, amount);
  }
}

static void Give(SampleServer& server, const Words& words) {
  Word(words, 0);
  Change(server, [&](ServerCall& call) {
    for (size_t i = 0; i < words.size(); i += 2)
      GiveAny(call, words[i], i + 1 < words.size() ? Number(words[i + 1]) : 1);
  });
}

// ---- Characters

static void Raise(SampleServer& server, const Words& words) {
  const int32_t level = Number(Word(words, 0)), quality = Number(Word(words, 1)), evolution = Number(Word(words, 2)),
                promotion = Number(Word(words, 3));
  Change(server, [&](ServerCall& call) {
    for (size_t i = 4; i < words.size(); ++i) {
      Client::TPlayerCharacter& character = Character(call, words[i]);
      character.Level = int16_t(level);
      character.Quality = int16_t(quality);
      character.Evolution = evolution;
      character.CurrentLevelExperience = 0;
      if (promotion > 0) SetPromotion(call, words[i], promotion);
    }
  });
}
static void Promote(SampleServer& server, const Words& words) {
  const int32_t level = Number(Word(words, 1));
  server.RunAsPlayer([&](ServerCall& call) { SetPromotion(call, words[0], level); });
}
static void SetBoosts(SampleServer& server, const Words& words) {
  PlayerStatBoosts boosts;
  for (size_t i = 0; i < words.size(); i += 3) {
    boosts.Levels[words[i]][Word(words, i + 1)] = int16_t(Number(Word(words, i + 2)));
  }
  server.RunAsPlayer([&](ServerCall& call) { call.Player().Of<PlayerStatBoosts>().Levels = boosts.Levels; });
}
static void ChangeTowers(SampleServer& server, const Words& words) {
  static const std::map<std::string, ClimbCheat> actions = {{"exhaust", ClimbCheat::Exhaust},
                                                            {"revive", ClimbCheat::Revive},
                                                            {"open", ClimbCheat::Open},
                                                            {"close", ClimbCheat::Close}};
  const auto action = actions.find(Word(words, 0));
  if (action == actions.end()) throw Engine::ArgumentError("Unknown tower command: " + words[0]);
  server.RunAsPlayer([&](ServerCall& call) { CheatInTowers(call, action->second); });
}
static void WinCampaigns(SampleServer& server, const Words&) {
  server.RunAsPlayer([](ServerCall& call) {
    for (const auto& stage : call.World.Of<Campaigns>().Models.ListStagesResponse->StageList) {
      call.Player().Of<CampaignProgress>().Stages[stage.Id].Stars = 3;
    }
  });
}

// ---- Navigation

static void GoToHouse(SampleServer&, const Words& words) {
  for (auto* house : Engine::Scenes::FindAll<BaseHomeScreenSlot>()) {
    if (house->Owner().Name != Word(words, 0)) continue;
    Interop::WaitForCheatToFinish = true;
    return house->CentralizeCameraOnObject([] { Interop::CheatFinished = true; });
  }
  throw Engine::ArgumentError("Unknown house: " + Word(words, 0));
}

static void FollowLink(SampleServer&, const Words& words) {
  DeepLinkManager::Instance().OpenInternalLink(Word(words, 0));
}

// ---- Time

static void SendLetter(SampleServer& server, const Words& words) {
  const int64_t minutes = Number(Word(words, 1));
  server.RunAsPlayer([&](ServerCall& call) {
    auto& mail = call.Player().Of<Mail>();
    const auto* original = mail.Find(words[0]);
    if (!original) throw Engine::ArgumentError("Unknown message: " + words[0]);
    Client::TInboxMessage letter = *original;
    letter.Id = Engine::Uuid();
    letter.ReceiveDate = call.Time;
    letter.ExpireDate = call.Time + minutes * 60'000;
    letter.Status = Client::TEInboxMessageStatus::UNREAD;
    mail.Letters.push_back(letter);
  });
}
static void ClaimDays(SampleServer& server, const Words& words) {
  const int32_t claimed = Number(Word(words, 0));
  server.RunAsPlayer([&](ServerCall& call) {
    for (size_t i = 1; i < words.size(); ++i) SetDay(call, words[i], claimed);
  });
}

static void SetLevel(SampleServer& server, const Words& words) {
  const int32_t level = Number(Word(words, 0));
  Change(server, [level](ServerCall& call) { call.Player().Level = level; });
}
static void Refuse(SampleServer& server, const Words& words) {
  const auto reason = Engine::EnumValue<Client::TECustomErrorType>(Word(words, 1), true);
  if (!reason) throw Engine::ArgumentError("Unknown error: " + words[1]);
  server.Refuse(words[0], *reason, words.size() > 2 ? Number(words[2]) : 1);
}
static void SetClock(SampleServer& server, int64_t time) {  // from then on it advances with the frames
  const double start = Engine::Time::UnscaledNow();
  server.SetClock([time, start, last = int64_t(0)]() mutable {
    return last = std::max(last, time + int64_t((Engine::Time::UnscaledNow() - start) * 1000));
  });
}
static void SetTime(SampleServer& server, const Words& words) {
  const int64_t seconds = Number(Word(words, 0));
  SetClock(server, seconds * 1000);
  Engine::Time::SetUtc(Engine::DateTime::FromUnixSeconds(double(seconds)));
}
static void PassTime(SampleServer& server, int64_t minutes) { SetClock(server, server.Time() + minutes * 60 * 1000); }
// Simulates that the game is in the background for this time.
static void Sleep(SampleServer& server, const Words& words) {
  const int32_t hours = Number(Word(words, 0));
  Engine::Application::SetPause(true);
  PassTime(server, hours * 60);
  Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(hours * 3600.0));
  server.Channel.Cut();
  Engine::Application::SetPause(false);
}
static void PassHours(SampleServer& server, const Words& words) { PassTime(server, Number(Word(words, 0)) * 60); }
static void PassMinutes(SampleServer& server, const Words& words) { PassTime(server, Number(Word(words, 0))); }

static void MoveEnds(SampleServer& server, const Words& words) {
  const int64_t days = Number(Word(words, 0));
  server.RunAsPlayer([days](ServerCall& call) { MoveEndsOfEvents(call, days * 24 * 60 * 60 * 1000); });
}

void HandleCheats(SampleServer& server) {
  const auto add = [&server](const char* verb, void (*cheat)(SampleServer&, const Words&)) {
    CustomCommandRegistry::RegisterCommand(verb, [&server, cheat](const Words& words) { cheat(server, words); });
  };
  add("give", &Give);
  add("level", &SetLevel);
  add("refuse", &Refuse);
  add("time", &SetTime);
  add("hours", &PassHours);
  add("sleep", &Sleep);
  add("longer", &MoveEnds);
  add("minutes", &PassMinutes);
  add("raise", &Raise);
  add("promote", &Promote);
  add("boosts", &SetBoosts);
  add("tower", &ChangeTowers);
  add("house", &GoToHouse);
  add("link", &FollowLink);
  add("stars", &WinCampaigns);
  add("letter", &SendLetter);
  add("day", &ClaimDays);
  HandleHappenings(server);
  Interop::UsePandrel();
}

}  // namespace Quib::Samples
