#pragma once

#include "app/samples/game/Hands.h"
#include "engine/device/Device.h"
#include "engine/physics/Physics.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

// The street at home. A house is found by the name of its object, and tapped by the text on its sign:
//   Town::GoTo("Wheel");
//   Tap("WHEEL");
struct Town {
  static BaseHomeScreenSlot& House(const std::string& name) {
    for (auto* house : Engine::Scenes::FindAll<BaseHomeScreenSlot>()) {
      if (house->Owner().Name == name) return *house;
    }
    throw Engine::MissingError("Unknown house.", name);
  }
  // Moves the camera to the house, and again if the game then moves it to an event that has just begun.
  static void GoTo(const std::string& name) {
    const auto isBeforePlayer = [&name] {
      const auto middle = House(name).Owner().Require<Engine::BoxCollider>().WorldCenter();
      const float place = HomeScreenCamera::Instance()->GetCamera()->ToScreen(middle).X;
      return place > 0 && place < float(Engine::Device().ScreenWidth);
    };
    for (int32_t tries = 0; tries < 3 && (tries == 0 || !isBeforePlayer()); ++tries) {
      House(name).CentralizeCameraOnObject();
      Hands::Wait(1.5f);
    }
  }
};

}  // namespace Quib
