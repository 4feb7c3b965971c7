/*
 * Plays the tutorial by itself through simulated input. On every 25th frame PlayFrame first closes
 * an error message if one is shown, and otherwise presses where WantedTap finds a highlighted
 * object. Place reports the progress and has no influence on the taps.
 */
#include "app/samples/server/TutorialHand.h"

#include "app/samples/game/Hands.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"
#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"
#include "source/Features/Tutorial/Markers/MarkerBehaviours.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {

std::string TutorialHand::Place() {
  const auto tutorial = The<TutorialFacade>();
  if (!tutorial) return "";
  if (tutorial->AvailableSteps().empty()) return tutorial->OnRailsTutorialCompleted() ? "none" : "";
  return tutorial->AvailableSteps()[0]->TutorialStep + " " + std::to_string(tutorial->CurrentStepConfig());
}

std::optional<Engine::Vector2> TutorialHand::WantedTap() {
  for (auto* wanted : Engine::Scenes::FindAll<AdvanceTutorialBehavior>()) {
    const Engine::SceneObject& object = wanted->Owner();
    if (const auto rect = object.Find<Engine::UiRect>()) {
      const Engine::Vector2 position = Engine::EventSystem::MiddleOf(*rect);
      // A highlighted element counts only if it, or something inside it, is hit first at its
      // middle. One that is covered is passed over, and the search goes on with the next.
      const auto hits = Engine::EventSystem::HitsAt(position);
      if (!hits.empty() && hits[0]->IsBelow(object)) return position;
    } else if (const auto house = object.Find<HomeScreenSlotTutorialMarker>()) {
      return HomeScreenCamera::Instance()->GetCamera()->ToScreen(house->GetPosition());
    }
  }
  return std::nullopt;
}

void TutorialHand::PlayFrame() {
  if (++_frame % 25 != 0) return;
  for (const char* button : {"OK", "Retry"}) {  // closes error messages
    if (Hands::CanTap(button)) return Hands::Touch(button);
  }
  const auto place = WantedTap();
  // With a highlight it taps on frames 25, 50 and 75; without one only on 75, 150 and so on.
  if (!place && _frame % 75 != 0) return;
  const auto& device = Engine::Device();
  const Engine::Vector2 anywhere{float(device.ScreenWidth) / 2, float(device.ScreenHeight) * 0.6f};
  Engine::Input::Press(place.value_or(anywhere));
  Engine::Input::Release();
}

}  // namespace Quib::Samples
