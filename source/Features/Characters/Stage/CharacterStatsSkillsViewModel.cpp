/*
 * Builds one list of a character's skills and evolution stats for a recycler view. CharacterSkills
 * collects the ids that the character can ever unlock and those unlocked at its evolution, and the
 * listing functions filter and order them. ListSkills puts the sorted skills first and the stats
 * after them. On the screen, LoadSkillsAndStats rebuilds the whole list when the view shows, when
 * the stage changes or when another character is set during display. Character picks the source:
 * the given one first, then the stage's.
 */
#include "source/Features/Characters/Stage/CharacterStatsSkillsViewModel.h"

#include <set>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/BattleData/TuneUpStatsData.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterStatsSkillsViewModel, ViewModel, SkillsList);

using Battle::ESkillType;
using Skills = CharacterStatsSkillsViewModel::Skills;

// ---- Choosing the skills

static bool IsPersonal(const Battle::ISkill& skill) {
  return skill.SkillType == ESkillType::Friendship || skill.SkillType == ESkillType::Rivalry ||
         skill.SkillType == ESkillType::Nemesis;
}

// All skills that the character can ever have, and those that are unlocked.
struct CharacterSkills {
  Battle::IVadovSkillDataProvider& Data = *VadovDataProviderFactory::GetFactory()->GetSkillDataProvider();
  std::vector<std::string> All;
  std::vector<std::string_view> Unlocked;

  explicit CharacterSkills(const GICharacterAttributeData& character) {
    const auto data =
        VadovDataProviderFactory::GetFactory()->GetCharacterDataProvider()->GetCharacterData(character.GameItem->Id());
    data->GetAllUnlockableSkills(All);
    data->GetSkillsAtEvolution(character.Evolution(), Data, Unlocked);
  }
  bool Has(const Battle::ISkill& skill) const { return std::ranges::find(Unlocked, skill.Id) != Unlocked.end(); }

  template <class F>
  Skills List(const GICharacterAttributeData& character, F isShown) const {
    Skills list;
    for (const std::string& id : All) {
      const auto& skill = Data.GetSkill(id);
      // An id without skill data is skipped. The rest keep the order of All, which later decides
      // ties in the stable sort.
      if (!skill || !isShown(*skill)) continue;
      list.push_back(std::make_shared<CharacterSkillModel>(skill, character, false));
      list.back()->IsUnlocked = Has(*skill);
    }
    return list;
  }
};

Skills CharacterStatsSkillsViewModel::ListPersonalitySkills(const GICharacterAttributeData& character) {
  // The filter looks only at the type, so locked skills are listed too, with IsUnlocked false.
  return CharacterSkills(character).List(character, &IsPersonal);
}

// Take versions A1, A2 and A3, each depending on the one before. If only A2 is unlocked, it is
// listed; A1 is in reached and A3 has a dependency, so both are left out. If none is unlocked, A1
// alone appears, as locked.
static Skills ListOthers(const GICharacterAttributeData& character) {
  const CharacterSkills skills(character);
  std::set<std::string> reached;  // the first version of each skill of which the character has any version
  for (const std::string_view id : skills.Unlocked) {
    if (const auto& skill = skills.Data.GetSkill(id))
      reached.insert(CharacterUtils::VersionsUpTo(skill, skills.Data).back()->Id);
  }
  Skills list = skills.List(character, [&](const Battle::ISkill& skill) {
    const bool isFirst = skill.Dependency.empty() && !reached.contains(skill.Id);
    return skill.SkillType != ESkillType::Invisible && !IsPersonal(skill) && (skills.Has(skill) || isFirst);
  });
  // False sorts before true, so the negation puts unlocked skills first. Within each half the
  // order is by type, then by cooldown.
  std::ranges::stable_sort(list, {}, [](const auto& one) {
    return std::tuple(!one->IsUnlocked, one->Skill->SkillType, one->Skill->Cooldown);
  });
  // The mark goes to whichever skill the sort put first, so this must follow the sort.
  if (!list.empty()) list[0]->SetIsBasicAttack(true);
  return list;
}

// Lists one stat of each group: the best unlocked one, else the first.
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
    const auto entry = std::ranges::find(shown, stat->Group, [](const auto& other) -> auto& { return other->Group; });
    // The first stat of a group takes the place, and each later unlocked one replaces it. With S1
    // and S2 unlocked out of S1, S2 and S3, the place ends with S2. This gives the best one only
    // if the facade lists a group from low to high.
    if (entry == shown.end()) {
      shown.push_back(stat);
    } else if (isUnlocked(stat)) {
      *entry = stat;
    }
  }
  for (const auto& stat : shown) {
    list.push_back(std::make_shared<CharacterSkillModel>(stat));
    list.back()->IsUnlocked = isUnlocked(stat);
  }
}

Skills CharacterStatsSkillsViewModel::ListSkills(const GICharacterAttributeData& character) {
  Skills list = ListOthers(character);
  // Appended after sorting, so stats stay behind the skills and can't become the basic attack.
  AddStats(character, list);
  return list;
}

// ---- The list on the screen

void CharacterStatsSkillsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  if (_stage) _stage->OnChanged.Add(Engine::Bind<&CharacterStatsSkillsViewModel::LoadSkillsAndStats>(this));
}

void CharacterStatsSkillsViewModel::SetUpCharacter(std::shared_ptr<GICharacterAttributeData> character) {
  _given = std::move(character);
  // A hidden view only remembers the character, and OnShow loads it.
  if (IsShown()) LoadSkillsAndStats();
}
void CharacterStatsSkillsViewModel::OnShow() {
  ViewModel::OnShow();
  LoadSkillsAndStats();
}
void CharacterStatsSkillsViewModel::OnHide() {
  ViewModel::OnHide();
  SkillsList = RecyclerContext();
  _given = nullptr;
  // Forgetting the id makes the next show start at the top, even for the same character.
  _shownId.clear();
}

std::shared_ptr<GICharacterAttributeData> CharacterStatsSkillsViewModel::Character() const {
  // A given character wins over the stage. In the other two cases _given is null, so the result is
  // null and the list is left as it was.
  if (_given || !_stage || !_stage->Character()) return _given;
  const CharacterProgress& shown = _stage->Shown();
  return _stage->Character()->CreateCharacterAttributeData(shown.Level, shown.Quality, shown.Evolution,
                                                           shown.ActivePromotion, shown.PromotionOwned);
}

void CharacterStatsSkillsViewModel::LoadSkillsAndStats() {
  const auto character = Character();
  if (!character) return;
  const std::string& id = character->GameItem->Id();
  // Stores the new id and compares the old one in a single step. A level change of the same
  // character keeps the scroll position, while another character resets it.
  const auto behavior =
      std::exchange(_shownId, id) == id ? ERecyclerListBehavior::KeepPositionOnUpdate : ERecyclerListBehavior::Reset;
  SkillsList = RecyclerContext{.Elements = ListSkills(*character), .Behavior = behavior};
}

}  // namespace Quib
