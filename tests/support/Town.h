#pragma once

#include "app/samples/game/Hands.h"
#include "engine/device/Device.h"
#include "engine/physics/Physics.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

// The street before the player, who taps a house by the text of its sign: Town::GoTo("Wheel"); Tap("WHEEL");
struct Town {
  static BaseHomeScreenSlot& House(const std::string& name) {  // of its object
    for (auto* house : Engine::Scenes::FindAll<BaseHomeScreenSlot>()) {
      if (house->Owner().Name == name) return *house;
    }
    throw Engine::MissingError("There is no such house.", name);
  }
  // The camera stands before it then. On the way the game may lead the player to an event that has begun: he turns
  // back.
  static void GoTo(const std::string& name) {
    const auto isBeforeHim = [&name] {
      const auto middle = House(name).Owner().Require<Engine::BoxCollider>().WorldCenter();
      const float place = HomeScreenCamera::Instance()->GetCamera()->ToScreen(middle).X;
      return place > 0 && place < float(Engine::Device().ScreenWidth);
    };
    for (int32_t tries = 0; tries < 3 && (tries == 0 || !isBeforeHim()); ++tries) {
      House(name).CentralizeCameraOnObject();
      Hands::Wait(1.5f);
    }
  }
};

}  // namespace Quib
