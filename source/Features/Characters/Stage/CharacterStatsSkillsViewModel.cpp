#include "source/Features/Characters/Stage/CharacterStatsSkillsViewModel.h"

#include <set>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/Attributes/GICharacterAttributeData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/BattleData/TuneUpStatsData.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(CharacterStatsSkillsViewModel, ViewModel, SkillsList);

using Battle::ESkillType;
using Skills = CharacterStatsSkillsViewModel::Skills;

// ---- Which ones

static bool ShouldShowSkill(const Battle::ISkill& skill) {
  return skill.SkillType != ESkillType::Invisible && skill.SkillType != ESkillType::Friendship &&
         skill.SkillType != ESkillType::Rivalry && skill.SkillType != ESkillType::Nemesis;
}

static const std::string& FirstVersion(const Battle::ISkill& skill, Battle::IVadovSkillDataProvider& skills) {
  const Battle::ISkill* first = &skill;
  while (!first->Dependency.empty()) {
    const auto& earlier = skills.GetSkill(first->Dependency);
    if (!earlier) break;
    first = earlier.get();
  }
  return first->Id;
}

static void AddSkills(const GICharacterAttributeData& character, Skills& list) {
  const auto battleData = VadovDataProviderFactory::GetFactory();
  const auto data = battleData->GetCharacterDataProvider()->GetCharacterData(character.GameItem->Id());
  Battle::IVadovSkillDataProvider& skills = *battleData->GetSkillDataProvider();
  LocalizationService& texts = *The<LocalizationService>();
  std::vector<std::string> all;
  std::vector<std::string_view> unlocked;
  data->GetAllUnlockableSkills(all);
  data->GetSkillsAtEvolution(character.Evolution(), skills, unlocked);
  std::set<std::string> reached;  // the first version of each skill that he has in any
  for (const std::string_view id : unlocked) {
    if (const auto& skill = skills.GetSkill(id)) reached.insert(FirstVersion(*skill, skills));
  }
  for (const std::string& id : all) {
    const auto& skill = skills.GetSkill(id);
    if (!skill || !ShouldShowSkill(*skill)) continue;
    const bool isUnlocked = std::ranges::find(unlocked, skill->Id) != unlocked.end();
    if (!isUnlocked && (!skill->Dependency.empty() || reached.contains(skill->Id))) continue;
    auto shown = std::make_shared<CharacterSkillModel>(skill, character, texts, false);
    shown->IsUnlocked = isUnlocked;
    list.push_back(std::move(shown));
  }
  std::ranges::stable_sort(list, {}, [](const auto& one) {
    return std::tuple(!one->IsUnlocked, one->Skill->SkillType, one->Skill->Cooldown);
  });
  if (!list.empty()) list[0]->SetIsBasicAttack(true, texts);
}

// The best one of each group that he has.
static void AddStats(const GICharacterAttributeData& character, Skills& list) {
  const auto info = The<CharacterFacade>()->GetCharacterByGameItemId(character.GameItem->Id());
  if (!info) return;
  const auto tuneUps = The<TuneUpsFacade>();
  TuneUpsFacade::Stats all, unlocked, shown;
  tuneUps->GetAllTuneUpStats(*info, all);
  tuneUps->GetTuneUpStatsAtEvolution(*info, character.Evolution(), unlocked);
  const auto isUnlocked = [&](const auto& stat) { return std::ranges::find(unlocked, stat) != unlocked.end(); };
  for (const auto& stat : all) {
    if (!stat) continue;
    const auto known = std::ranges::find(shown, stat->Group, [](const auto& other) -> auto& { return other->Group; });
    if (known == shown.end()) {
      shown.push_back(stat);
    } else if (isUnlocked(stat)) {
      *known = stat;
    }
  }
  for (const auto& stat : shown) {
    list.push_back(std::make_shared<CharacterSkillModel>(stat, *The<LocalizationService>()));
    list.back()->IsUnlocked = isUnlocked(stat);
  }
}

Skills CharacterStatsSkillsViewModel::ListSkills(const GICharacterAttributeData& character) {
  Skills list;
  AddSkills(character, list);
  AddStats(character, list);
  return list;
}

// ---- The list on the screen

void CharacterStatsSkillsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  if (_stage) _stage->OnChanged.Add(Engine::Bind<&CharacterStatsSkillsViewModel::HandleStage>(this));
}

void CharacterStatsSkillsViewModel::SetUpCharacter(std::shared_ptr<GICharacterAttributeData> character) {
  _given = std::move(character);
}
void CharacterStatsSkillsViewModel::OnShow() {
  ViewModel::OnShow();
  if (_given) {
    LoadSkillsAndStats(*_given, ERecyclerListBehavior::Reset);
  } else if (_stage) {
    HandleStage();  // its page may have been opened only now
  }
}
void CharacterStatsSkillsViewModel::OnHide() {
  ViewModel::OnHide();
  SkillsList = RecyclerContext();
  _given = nullptr;
  _shownId.clear();
}

void CharacterStatsSkillsViewModel::HandleStage() {
  const auto& character = _stage->Character();
  if (!character || _given) return;
  const CharacterProgress& shown = _stage->Shown();
  const auto strength = character->CreateCharacterAttributeData(shown.Level, shown.Quality, shown.Evolution,
                                                                shown.ActivePromotion, shown.PromotionOwned);
  const bool isSame = std::exchange(_shownId, character->GameItemId()) == character->GameItemId();
  LoadSkillsAndStats(*strength, isSame ? ERecyclerListBehavior::KeepPositionOnUpdate : ERecyclerListBehavior::Reset);
}

void CharacterStatsSkillsViewModel::LoadSkillsAndStats(const GICharacterAttributeData& character,
                                                       ERecyclerListBehavior behavior) {
  SkillsList = RecyclerContext{.Elements = ListSkills(character), .Behavior = behavior};
}

}  // namespace Quib
