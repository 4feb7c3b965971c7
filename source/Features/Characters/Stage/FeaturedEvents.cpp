#include "source/Features/Characters/Stage/FeaturedEvents.h"

namespace Quib {

DESCRIBE(CharacterStatsFeaturedEventElementViewModel, ViewModel, Description, Icon, ShowIcon);
DESCRIBE(CharacterStatsFeaturedToonPopupViewModel, ViewModel, FeaturedList, ClosePopup);

void CharacterStatsFeaturedEventElementViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  const auto* event = data.As<FeaturedEventElementContext>();
  if (!event) return;
  Description = event->LocalizedDescription;
  Icon = event->AssetPath;
  ShowIcon = !event->AssetPath.empty();
}

void CharacterStatsFeaturedToonPopupViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  if (const auto* events = data.As<std::vector<FeaturedEventElementContext>>()) FeaturedList = *events;
}

}  // namespace Quib
