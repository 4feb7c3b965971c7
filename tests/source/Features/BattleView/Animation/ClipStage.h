/*
 * Gives the stage's root the components that clips and their commands run on, and makes this view
 * the one found through the facade. Tests build clips with at most one command, play them through
 * the view and then measure in game time how long it stays busy.
 */
#pragma once

#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/BattleStage.h"

namespace Quib {

// A stage on which clips run their commands, as in the game.
struct ClipStage : BattleStage {
  ClipStage() {
    auto& root = View->Root->Owner();
    root.Add<Engine::Animator>();
    root.Add<AnimationBuffer>();
    root.Add<AnimationComponent>();
    root.Add<EventDispatcherComponent>();
    The<NewVadovFacade>()->VadovView = *View;
  }
  static Engine::Ref<Engine::Clip> Clip(float seconds, const std::string& command = "", float time = 0) {
    const auto clip = Engine::CreateAsset<Engine::Clip>();
    clip->Length = seconds;
    if (!command.empty()) clip->Events.push_back({.Time = time, .Function = "SendCommand", .Text = command});
    return clip;
  }
  float SecondsUntilIdle() const {
    // The limit makes a view that stays busy yield 10 seconds, which fails the comparison and
    // doesn't hang the test.
    int32_t frames = 0;
    for (; View->Busy.IsBusy() && frames < 500; ++frames) App->Frame();
    return float(frames) * 0.02f;
  }
};

}  // namespace Quib
