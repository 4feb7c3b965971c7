#include "source/Features/BattleView/Stage/CharacterNumbers.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

CharacterNumbers::~CharacterNumbers() { AssetHandleHelper::Clear(_load); }

void CharacterNumbers::Initialize() {
  if (IsInitialized()) return;
  AssetHandleHelper::Clear(_load);
  if (!AssetBundleResources::IsListed(_path)) return OnInitialized.Raise();
  _load = AssetBundleLoadFacade::AssetLoader().LoadAsset(_path, Engine::Bind<&CharacterNumbers::HandleLoaded>(this));
}

void CharacterNumbers::HandleLoaded(const AssetHandleRef& loaded) {
  const auto file = loaded->Asset().As<Engine::TextAsset>();
  std::map<std::string, float> numbers;
  if (file && QuibDiskPersistenceService::ParseBinaryData(file->Data, numbers)) _numbers = std::move(numbers);
  AssetHandleHelper::Clear(_load);
  OnInitialized.Raise();
}

std::optional<float> CharacterNumbers::Find(const std::string& key) const {
  if (!_numbers) return {};
  const auto number = _numbers->find(key);
  return number == _numbers->end() ? std::nullopt : std::optional(number->second);
}

float CharacterNumbers::Of(const std::string& characterName) const {
  if (const auto own = Find(characterName)) return *own;
  return Find(GetFamilyKey(AssetFacade::GetCharacterFamily(characterName))).value_or(_default);
}

void CharacterNumbers::Set(const std::string& key, float value) {
  if (_numbers) (*_numbers)[key] = value;
}
void CharacterNumbers::Remove(const std::string& key) {
  if (_numbers) _numbers->erase(key);
}
void CharacterNumbers::Clear() {
  if (!_numbers) return;
  _numbers->clear();
  QuibDebug::Log("All " + _plural + " cleared from file '" + _path + "'.");
}

void CharacterNumbers::DumpAllLoaded() const {
  if (!_numbers) return;
  std::string lines = Engine::Format("List of {0} ({1} {0} found):", _plural, _numbers->size());
  for (const auto& [key, value] : *_numbers) lines += Engine::Format("\n'{0}' = {1}%", key, value * 100);
  QuibDebug::Log(lines);
}

}  // namespace Quib
