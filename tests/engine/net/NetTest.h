#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

// Runs the part of a frame that reports network events.
struct NetTest : testing::Test {
  NetTest() {
    Engine::FrameClock::Start(true);
    Engine::ApplicationPart::StartAll({});
  }
  ~NetTest() override { Engine::ApplicationPart::EndAll(); }
  static void Frame() {
    Engine::FrameClock::Advance(0.02f);
    Engine::FrameClock::RunPosted();
    Engine::FrameClock::ReportEnded();
  }
  template <class F>
  static bool Until(F holds) {
    for (int i = 0; i < 5000 && !holds(); ++i) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return holds();
  }
};
