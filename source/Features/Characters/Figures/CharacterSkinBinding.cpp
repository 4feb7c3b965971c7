#include "source/Features/Characters/Figures/CharacterSkinBinding.h"

#include "engine/render/Camera.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterSkinBinding, Binding, LoadingObject, CharacterParent, LocalCamera, CharacterLayer);

void CharacterSkinBinding::SetValue(const Engine::Any& value) {
  const auto* skin = value.As<CharacterSkinInfo>();
  _skinInfo = skin ? *skin : CharacterSkinInfo();
  if (!skin || Owner().IsActiveInScene()) Show();
}

void CharacterSkinBinding::HandleEnable() {
  SetLoading(false);
  Binding::HandleEnable();
  Show();
}

void CharacterSkinBinding::HandleDisable() {
  _figure.Clear();
  SetLoading(false);
}

void CharacterSkinBinding::Show() {
  if (!_skinInfo.Character) {
    _figure.Clear();
    return SetLoading(false);
  }
  if (_figure.IsCurrent(_skinInfo.Character->Id(), _skinInfo.SkinId)) return UpdateLook();  // perhaps unlocked now
  const Engine::Ref<Engine::SceneObject> parent = CharacterParent ? CharacterParent : Engine::Ref(Owner());
  const bool isOnPodium = !LocalCamera && !CharacterLayer;
  SetLoading(true);
  _figure.Show(*The<CharacterObjectFactoryUnlock>(), _skinInfo.Character->Id(),
               isOnPodium ? FigurePlace::OnPodium(parent) : FigurePlace{parent, {}, LocalCamera},
               CharacterLayer ? CharacterObjectFactoryBase::CharacterLayer() : CharacterObjectFactoryBase::UILayer(),
               _skinInfo.SkinId, Engine::Bind(this, [this](const auto& figure) {
                 if (!figure && std::exchange(_skinInfo.SkinId, 0) != 0) return Show();  // the character's current look
                 SetLoading(false);
                 UpdateLook();
               }));
}

void CharacterSkinBinding::UpdateLook() {
  if (!_figure.Instance()) return;
  for (auto* look : Owner().FindAllBelow<ILockableFigure>()) look->ShowLocked(_skinInfo.IsLocked);
}

void CharacterSkinBinding::SetLoading(bool isLoading) {
  if (LoadingObject) LoadingObject->SetActive(isLoading);
}

}  // namespace Quib
