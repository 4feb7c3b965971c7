#include "source/Features/Teams/SynergyDataProvider.h"

#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/BinaryObjects.h"

namespace Quib {

SynergyDataProvider::SynergyDataProvider() {
  AssetBundleManager::Instance().GetOrLoadSkillBundleAsync(Engine::Bind<&SynergyDataProvider::Load>(this));
}

void SynergyDataProvider::Load(Engine::Ref<Engine::Bundle> bundle) {
  using Paths = Battle::JsonVadovDataUtility::Skills::Paths;
  const auto file = bundle ? bundle->Load<Engine::TextAsset>(Paths::SYNERGY_FILE) : nullptr;
  auto work = [bytes = file ? file->Data : Engine::Bytes()] { return Read(bytes); };
  Engine::RunInBackground(std::move(work)).WhenDone(Engine::Bind(this, [this](BySkill synergies) {
    _synergies = std::move(synergies);
    _isInitialized = true;
  }));
}

SynergyDataProvider::BySkill SynergyDataProvider::Read(const Engine::Bytes& file) {
  BySkill synergies;
  if (file.empty()) return synergies;
  try {
    auto stored = Engine::FromAny<std::map<std::string, std::vector<SynergyData>>>(BinaryObjects::Read(file));
    for (auto& [skillId, ofSkill] : stored) {
      for (SynergyData& synergy : ofSkill) {
        synergies[skillId].push_back(std::make_shared<const SynergyData>(std::move(synergy)));
      }
    }
  } catch (const Engine::Error& error) {
    QuibDebug::LogError("Invalid synergies: " + error.Text());
    synergies.clear();
  }
  return synergies;
}

const SynergyDataProvider::Synergies& SynergyDataProvider::GetSynergiesBySkill(std::string_view skillId) const {
  static const Synergies none;
  const auto synergies = _synergies.find(skillId);
  return synergies == _synergies.end() ? none : synergies->second;
}

}  // namespace Quib
