#pragma once

#include "app/samples/game/Hands.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

// The street before the player, who taps a house by the text of its sign: Town::GoTo("Wheel"); Tap("WHEEL");
struct Town {
  static BaseHomeScreenSlot& House(const std::string& name) {  // of its object
    for (auto* house : Engine::Scenes::FindAll<BaseHomeScreenSlot>()) {
      if (house->Owner().Name == name) return *house;
    }
    throw Engine::MissingError("There is no such house.", name);
  }
  static void GoTo(const std::string& name) {  // the camera stands before it then
    House(name).CentralizeCameraOnObject();
    Hands::Wait(1.5f);
  }
};

}  // namespace Quib
