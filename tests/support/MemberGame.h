#pragma once

#include "engine/ui/Controls.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/Members/JoinedAllianceDetailsMemberViewModel.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// The game in a `Member`'s process, with commands for the player's alliance.
struct MemberGame : PlayedGame {
  using Done = Engine::Callback<void()>;

  void Start(const std::string& folder, const std::string& server) {
    PlayedGame::Start(folder, server);
    if (!GoHome()) throw Engine::Error("not home");
    if (!Until([] { return QuibPusher::Instance().IsPusherStarted(); })) throw Engine::Error("no connection");
  }
  // Runs frames in real time, so that the members' messages are sorted correctly by time.
  bool Until(const std::function<bool()>& holds, int32_t frames = 500) {
    for (int32_t frame = 0; frame < frames && !holds(); ++frame) {
      App->Frame();
      usleep(20'000);
    }
    return holds();
  }
  // Calls the server and waits for the response.
  std::string RunCall(const std::function<void(Done done, Done failed)>& call) {
    std::string response;
    call([&] { response = "done"; }, [&] { response = "refused"; });
    Until([&] { return !response.empty(); });
    return response;
  }

  static std::shared_ptr<PlayerItemAlliance> Own() {
    auto items = Service<InventoryService>()->GetItemsByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
    return items.empty() ? nullptr : items[0];
  }
  std::string CreateAlliance(const std::string& name) {
    return RunCall([&](Done done, Done failed) {
      Service<AllianceServiceOnline>()->CreateAlliance("alliance", "recipe_alliance", {.Name = name}, done, failed);
    });
  }
  std::string Join(const std::string& allianceId) {
    return RunCall(
        [&](Done done, Done failed) { Service<AllianceServiceOnline>()->JoinAlliance(allianceId, done, failed); });
  }

  // Commands that use the screen:
  //   tap Let in         taps it as soon as possible
  //   can Let in         whether it can be tapped now
  //   type Name Owls     types into the field of that name
  //   open               opens the player's alliance, or else the list of alliances to join
  //   open alliance Owls; open player ben: their profiles; open mail
  //   refresh            loads what the game would otherwise learn about the alliance within a minute
  //   rest               waits until no response is pending and nothing covers the screen
  //   sees Welcome!      returns "yes" as soon as the screen shows this text, or after a second all visible texts
  //   rows ann Leader;   returns the members on the screen when they match, or else after a second
  std::string ByHand(const std::string& word, const std::string& rest) {
    const size_t cut = rest.find(' ');
    const std::string first = rest.substr(0, cut), second = cut == std::string::npos ? "" : rest.substr(cut + 1);
    if (word == "tap") return TapOn(rest);
    if (word == "refresh") return The<AllianceFacade>()->RequestRefreshedAlliance(), "requested";
    if (word == "can") return CanTap(rest) ? "yes" : "no";
    if (word == "sees") return Until([&] { return CanRead(rest); }, 50) ? "yes" : Texts();
    if (word == "type") return TypeInto(first, second);
    if (word == "open") return Open(first, second);
    if (word == "rest") return Rest();
    if (word != "rows") return "unknown command";
    return Until([&] { return Rows() == rest; }, 50) ? rest : Rows();
  }

 private:
  std::string TapOn(const std::string& target) {
    if (!Until([&] { return CanTap(target); }, 100)) return "can't: " + Texts().substr(0, 120);
    Tap(target);
    return "tapped";
  }
  std::string TypeInto(const std::string& field, const std::string& text) {
    for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
      if (input->Owner().Name != field || !input->Owner().IsActiveInScene()) continue;
      input->SetText("");
      input->Type(text);
      return "typed";
    }
    return "no field";
  }
  std::string OpenMail() {  // the game loads it every ten seconds
    const auto hasCome = [] {
      The<InboxFacade>()->GetMessages({});
      return !The<InboxFacade>()->GetInboxAllianceInvites().empty();
    };
    return App->FramesUntil(hasCome, 1000) ? "opened" : "empty";
  }
  std::string Open(const std::string& what, const std::string& id) {
    if (Shows("ALLIANCE_PROFILE_POPUP")) PressBackKey(), Until([] { return !Shows("ALLIANCE_PROFILE_POPUP"); });
    if (what == "alliance") return The<InfoButtonFacade>()->ShowAllianceInfoPopup(id), "opened";
    if (what == "mail") return OpenMail();
    if (what == "player") return ShowPlayerProfile(id), "opened";
    The<AllianceFacade>()->RequestRefreshedAlliance();
    return The<AllianceFacade>()->OpenAllianceUI(), "opened";
  }
  std::string Rest() {
    const bool isFree = Until([] {
      return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0 && !Shows("BLOCKER") &&
             !Shows("BLOCKER_LOADING");
    });
    Until([] { return false; }, 15);
    return isFree ? "free" : "locked";
  }
  static std::string Rows() {
    std::set<std::string> rows;
    for (const auto* row : Engine::Scenes::FindAll<JoinedAllianceDetailsMemberViewModel>()) {
      if (row->IsShown()) rows.insert(row->Name.Value() + " " + std::string(Engine::EnumName(row->Role.Value())));
    }
    std::string text;
    for (const std::string& row : rows) text += row + ";";
    return text;
  }
};

}  // namespace Quib
