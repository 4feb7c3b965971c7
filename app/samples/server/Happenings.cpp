#include "app/samples/server/Happenings.h"

#include "app/samples/server/Accounts.h"
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Raids.h"
#include "app/samples/server/SampleServer.h"
#include "app/samples/server/Tutorial.h"
#include "app/samples/server/Wars.h"
#include "app/samples/server/Zaph.h"
#include "engine/core/Error.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/ui/Pointer.h"
#include "framework/UI/UIManager.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Features/Crates/CrateInjectionFacade.h"
#include "source/Features/InAppMessages/InAppMessageData.h"
#include "source/Features/InAppMessages/InAppMessagesStates.h"
#include "source/Features/Rewards/RewardDropContext.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {

using Words = std::vector<std::string>;
using Action = void (*)(SampleServer&, const Words&);

static void Restart(SampleServer&, const Words&) { The<QuibSceneManager>()->ResetGame(); }

// Returns all words but the first, which is the layer.
static std::string TextOf(const Words& words) {
  std::string text;
  for (size_t i = 1; i < words.size(); ++i) text += (i > 1 ? " " : "") + words[i];
  return text;
}
static void ShowMessage(SampleServer&, const Words& words) {
  UIManagerUtils::MessageBox({.Title = "The town crier", .Message = TextOf(words)}, std::stoi(words.at(0)));
}
static void AskQuestion(SampleServer&, const Words& words) {
  ActionDialogHelper::Show({.DialogueTitleLocKey = "The town crier",
                            .DialogueMessageLocKey = TextOf(words),
                            .UILayer = std::stoi(words.at(0))});
}

// Shows the publisher's message about the campaign, with the picture named by the first word.
static void ShowNews(SampleServer&, const Words& words) {
  auto message = std::make_shared<Kestrix::Messaging::InAppMessage>();
  message->Id = "news";
  message->TemplateProperties = {{"title_loc_key", std::string("mail_welcome")},
                                 {"description_loc_key", std::string("mail_welcome_body")},
                                 {"button_loc_key", std::string("inbox_go")},
                                 {"deep_link", std::string("fablorn://gamemodes/campaign")},
                                 {"background_color_1", std::string("#2F7FC0")},
                                 {"background_color_2", std::string("#7FD0FF")},
                                 {"background_image", "https://cdn/pictures/" + words[0]}};
  Morvent::UIManager::Instance().ChangeState(InAppMessagesStates::IN_APP_MESSAGE_POPUP,
                                             std::make_shared<InAppMessageData>(message));
}

static void Thank(SampleServer&, const Words& words) {
  const auto goods = std::make_shared<GIItemDropEntity>(words[0], std::stoi(words.at(1)));
  Morvent::UIManager::Instance().ChangeState(
      UIStateConstants::CRATES_REWARD,
      RewardDropContext{.LocalizedTitleKey = "Thanks!", .DropList = {goods}, .CloseAction = [] {
                          Morvent::UIManager::Instance().DisableLayer(1);
                        }});
}

static void ShowGifts(SampleServer&, const Words& words) {
  GIItemDropEntity::List gifts;
  for (size_t i = 0; i + 1 < words.size(); i += 2) {
    gifts.push_back(std::make_shared<GIItemDropEntity>(words[i], std::stoi(words[i + 1])));
  }
  Morvent::UIManager::Instance().ChangeState(
      UIStateConstants::CRATES_REWARD, RewardDropContext{.LocalizedTitleKey = "The town crier", .DropList = gifts});
}

// The handler for a verb and its first word: "phone offline". An empty word matches any.
struct Happening {
  const char *Verb, *Word;
  Action Do;
};
static constexpr Happening _happenings[] = {
    {"phone", "offline",
     [](SampleServer&, const Words&) { Engine::Device().Reachability = Engine::Reachability::None; }},
    {"phone", "online",
     [](SampleServer&, const Words&) { Engine::Device().Reachability = Engine::Reachability::LocalNetwork; }},
    {"phone", "key", [](SampleServer&, const Words& words) { Engine::Input::PressKey(words.at(1)); }},
    {"phone", "",
     [](SampleServer&, const Words& words) {
       const std::string outcome = words.size() > 1 ? words[1] : "";
       const bool isFlag = outcome == "true" || outcome == "false";
       Engine::Bridge::SetResponse(words[0], isFlag ? Engine::Any(outcome == "true") : Engine::Any(outcome));
     }},
    {"become", "newcomer",
     [](SampleServer& server, const Words&) {
       server.RunAsPlayer(&BecomeNewcomer);
       using enum EPersistentDataKey;
       for (const auto key : {FtueMarkedAsCompletedInBackend, TutorialCompletedStepsIds}) {
         PlayerPrefsPersistenceService::DeleteSavedData(key);
       }
     }},
    {"become", "veteran", [](SampleServer& server, const Words&) { server.RunAsPlayer(&CompleteTutorial); }},
    {"become", "abroad", [](SampleServer& server, const Words&) { server.World()->Of<Residence>().IsInEU = false; }},
    {"war", "begin",
     [](SampleServer& server, const Words&) {
       server.RunAsPlayer(
           [](ServerCall& call) { BeginWarWithFoxes(call.World, call.Channel, call.Time, call.Player()); });
     }},
    {"war", "full", [](SampleServer& server, const Words&) { EnlistOthers(*server.World()); }},
    {"war", "next",
     [](SampleServer& server, const Words&) { BeginNextWarPhase(*server.World(), server.Channel, server.Time()); }},
    {"war", "move",
     [](SampleServer& server, const Words&) { MoveResidents(*server.World(), server.Channel, server.Time()); }},
    {"calendars", "open",
     [](SampleServer& server, const Words&) { server.World()->Of<LoginCalendars>().AreOpen = true; }},
    {"calendars", "close",
     [](SampleServer& server, const Words&) { server.World()->Of<LoginCalendars>().AreOpen = false; }},
    {"alliance", "kick",
     [](SampleServer& server, const Words&) {
       server.RunAsPlayer([](ServerCall& call) {
         const auto isPlayer = [&call](const auto& member) { return member.Id == call.Player().Id; };
         std::erase_if(OwnAlliance(call).Facts.Players, isPlayer);
         auto& membership = call.Player().Of<Membership>();
         membership.AllianceId.clear();
         membership.State = Client::TEStateInAlliance::KICKED;
       });
     }},
    {"alliance", "member",
     [](SampleServer&, const Words& words) {
       const auto member = The<AllianceFacade>()->FindPlayerInAlliance(words.at(1));
       Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_PLAYER_INFO, member);
     }},
    {"accounts", "", [](SampleServer& server, const Words& words) { LinkAccountsTo(*server.World(), words[0]); }},
    {"boss", "",
     [](SampleServer& server, const Words& words) {
       server.RunAsPlayer([&](ServerCall& call) {
         BeatBossStage(call, words[0], std::stoi(words.at(1)), {words.begin() + 2, words.end()});
       });
     }},
    {"say", "", &ShowMessage},
    {"show", "", [](SampleServer&, const Words& words) { Morvent::UIManager::Instance().ChangeState(words[0]); }},
    {"gifts", "", &ShowGifts},
    {"ask", "", &AskQuestion},
    {"news", "", &ShowNews},
    {"thank", "", &Thank},
    {"bag", "",
     [](SampleServer& server, const Words& words) {
       server.Player().Of<PlayerGadgets>()->Limit = std::stoi(words[0]);
     }},
    {"festival", "",
     [](SampleServer&, const Words&) {
       Morvent::UIManager::Instance().ChangeState("GENERIC_INFO_POPUP_CRATE_INJECTION",
                                                  The<CrateInjectionFacade>()->GetCrateInjectionInfo().at(0).Config);
     }},
    {"stars_for_crates", "",
     [](SampleServer& server, const Words& words) {
       server.RunAsPlayer([&](ServerCall& call) { AddStars(call, std::stoi(words[0])); });
     }},
    {"crate_points", "",
     [](SampleServer& server, const Words& words) {
       server.RunAsPlayer([&](ServerCall& call) { AddCratePoints(call, std::stoi(words[0])); });
     }},
};

void HandleHappenings(SampleServer& server) {
  using Kestrix::Pandrel::CustomCommandRegistry;
  CustomCommandRegistry::RegisterCommand("restart", [&server](const Words& words) { Restart(server, words); });
  CustomCommandRegistry::RegisterCommand("steal",
                                         [&server](const Words&) { StealCrate(*server.Player(), server.Time()); });
  CustomCommandRegistry::RegisterCommand("heal", [&server](const Words&) { server.ClearFaults(); });
  for (const Happening& each : _happenings) {
    const std::string verb = each.Verb;
    CustomCommandRegistry::RegisterCommand(verb, [&server, verb](const Words& words) {
      if (words.empty()) throw Engine::ArgumentError("An argument is missing.");
      for (const Happening& known : _happenings) {
        if (known.Verb != verb || (*known.Word && known.Word != words[0])) continue;
        return known.Do(server, words);
      }
      throw Engine::ArgumentError("Unknown event: " + verb + " " + words[0]);
    });
  }
}

}  // namespace Quib::Samples
