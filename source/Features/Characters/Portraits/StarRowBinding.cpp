#include "source/Features/Characters/Portraits/StarRowBinding.h"

#include "engine/ui/Graphic.h"
#include "source/Battle/Model/CharacterStarsData.h"

namespace Quib {

DESCRIBE(StarRowBinding, Binding, _promotedColor);

void StarRowBinding::SetValue(const Engine::Any& value) {
  const auto* stars = value.As<Battle::CharacterStarsData>();
  int32_t place = 0;
  for (Engine::SceneObject* star : Owner().Children()) {
    star->SetActive(stars && place < stars->Stars);
    if (const auto picture = star->Find<Engine::Graphic>()) {
      picture->Color = stars && place < stars->BuffingStars ? _promotedColor : Engine::Color();
    }
    ++place;
  }
}

}  // namespace Quib
