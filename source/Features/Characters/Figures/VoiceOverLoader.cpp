#include "source/Features/Characters/Figures/VoiceOverLoader.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct VoiceOverLoader::Voice {
  AssetHandleRef Load;
  Engine::Ref<Engine::SceneObject> Copy;  // the object that plays the voice

  ~Voice() {
    AssetHandleHelper::Clear(Load);
    Engine::Destroy(Copy);
  }
};

SharedGuard VoiceOverLoader::LoadVoiceOver(const std::string& characterId) {
  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(characterId);
  if (!character) return nullptr;
  std::weak_ptr<Voice>& known = _voices[character->Name()];
  if (auto voice = known.lock()) return voice;
  The<VoiceOverHolder>();
  auto voice = std::make_shared<Voice>();
  known = voice;
  const std::string path = "Assets/data/vo/" + character->Name() + "_vo.prefab";
  if (!AssetBundleResources::IsListed(path)) return voice;  // the character has no voice
  voice->Load = AssetBundleResources::LoadAsync<Engine::SceneObject>(
      path,
      Engine::Bind(this,
                   [this, waiting = known](const Engine::Ref<Engine::SceneObject>& loaded) {
                     const auto wanted = waiting.lock();
                     if (!wanted || !loaded) return;
                     wanted->Copy = Engine::Copy(loaded);
                     OnVoiceOverLoaded.Raise(*wanted->Copy);
                   }),
      false);
  return voice;
}

// ---- VoiceOverHolder

DESCRIBE(VoiceOverHolder, Engine::Component);

void VoiceOverHolder::HandleSceneStart() {
  static Engine::Ref<Engine::SceneObject> inCharge;
  if (inCharge != &Owner()) Engine::Destroy(inCharge);
  inCharge = Owner();
  Engine::KeepAcrossScenes(Owner());
}
void VoiceOverHolder::HandleEnable() {
  The<VoiceOverLoader>()->OnVoiceOverLoaded.Add(Engine::Bind<&VoiceOverHolder::HandleVoiceOverLoaded>(this));
}
void VoiceOverHolder::HandleDisable() {
  if (const auto loader = Glidan::ServiceFactory::Instance().Resolve<VoiceOverLoader>(true)) {
    loader->OnVoiceOverLoaded.Remove(Engine::Bind<&VoiceOverHolder::HandleVoiceOverLoaded>(this));
  }
}
void VoiceOverHolder::HandleVoiceOverLoaded(Engine::SceneObject& voice) { voice.SetParent(Owner()); }

}  // namespace Quib
