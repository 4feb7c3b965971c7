#pragma once

#include "engine/device/Device.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// The game in a `Member`, and what he does with his alliance.
struct MemberGame : PlayedGame {
  using Done = Engine::Callback<void()>;

  void Start(const std::string& name, const std::string& folder, const std::string& server) {
    PlayedGame::Start(folder, server);
    Engine::Device().UniqueId = name;
    if (!GoHome()) throw Engine::Error("not home");
    if (!Until([] { return QuibPusher::Instance().IsPusherStarted(); })) throw Engine::Error("no line");
  }
  // At the pace of the clock: what members say is in the order of their times.
  bool Until(const std::function<bool()>& holds, int32_t frames = 500) {
    for (int32_t frame = 0; frame < frames && !holds(); ++frame) {
      App->Frame();
      usleep(20'000);
    }
    return holds();
  }
  // Asks the server and waits for the answer.
  std::string Ask(const std::function<void(Done done, Done failed)>& call) {
    std::string answer;
    call([&] { answer = "done"; }, [&] { answer = "refused"; });
    Until([&] { return !answer.empty(); });
    return answer;
  }

  static std::shared_ptr<PlayerItemAlliance> Own() {
    auto items = Service<InventoryService>()->GetItemsByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
    return items.empty() ? nullptr : items[0];
  }
  std::string Found(const std::string& name) {
    return Ask([&](Done done, Done failed) {
      Service<AllianceServiceOnline>()->CreateAlliance("alliance", "recipe_alliance", {.Name = name}, done, failed);
    });
  }
  std::string Join(const std::string& allianceId) {
    return Ask(
        [&](Done done, Done failed) { Service<AllianceServiceOnline>()->JoinAlliance(allianceId, done, failed); });
  }
};

}  // namespace Quib
