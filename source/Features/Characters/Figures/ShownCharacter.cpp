#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

void ShownCharacter::Show(CharacterObjectFactoryBase& factory, const std::string& characterId, const FigurePlace& place,
                          int32_t layer, int32_t skin, Engine::Callback<void(const Handle&)> shown) {
  Clear();
  _skin = skin;
  _figure = factory.BuildCharacter(characterId,
                                   Engine::Bind(this,
                                                [this, shown](const Handle& figure) {
                                                  _isSeen = figure != nullptr;
                                                  if (!figure) Clear();
                                                  shown(figure);
                                                }),
                                   place, layer, skin);
}

void ShownCharacter::Clear() {
  _isSeen = false;
  if (const Handle former = std::exchange(_figure, nullptr)) former->Free();
}

bool ShownCharacter::IsCurrent(const std::string& characterId, int32_t skin) const {
  return _figure && _figure->Id() == characterId && _skin == skin;
}
Engine::Ref<Engine::SceneObject> ShownCharacter::Instance() const { return _isSeen ? _figure->Instance() : nullptr; }
Engine::Ref<Engine::Animator> ShownCharacter::Animator() const { return _isSeen ? _figure->Animator() : nullptr; }

}  // namespace Quib
