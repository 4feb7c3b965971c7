#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

// Runs the frames of scenes without an Application, for tests that need nothing else.
struct FramedWorld {
  static void Frame() {
    Engine::FrameClock::Advance(0.02f);
    Engine::World::StartComponents();
    Engine::World::Frame();
    Engine::World::RunCalls();
    Engine::Routines::StepAll();
    Engine::World::LateFrame();
    Engine::Routines::EndFrame();
    Engine::World::DestroyPending();
  }
};
