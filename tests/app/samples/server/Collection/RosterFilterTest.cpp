// Filters for a team, and selecting several characters at once.
#include "engine/assets/Resources.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/Filters/CharacterMultiSelectHelper.h"
#include "source/Features/Collection/Filters/RosterFilterManager.h"
#include "source/Features/Collection/Filters/RosterFilterViewModel.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct Card : GenericCharacterContext {
  void Initialize(std::shared_ptr<GICharacterAttributeData> character, bool isSelected, bool isBeingExchanged,
                  uint32_t slotIndex) override {
    CharacterData = std::move(character);
    IsSelected = isSelected;
    IsBeingExchanged = isBeingExchanged;
    SlotIndex = slotIndex;
  }
  void Select(uint32_t slotIndex) override { IsSelected = true, SlotIndex = slotIndex; }
  void UnSelect() override { IsSelected = false; }
  void SetSlotIndex(uint32_t slotIndex) override { SlotIndex = slotIndex; }
};

struct RosterFilterTest : StartedGame {
  Engine::Ref<TeamSelectionFacade> Teams;
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Teams = Locator().Resolve<TeamSelectionFacade>();
    Teams->SetCurrentSortOption(ESortingOptions::LevelUp);
  }
  void ChooseAmong(const std::vector<std::string>& ids) {
    GISlotRule rule;
    rule.AffectedSlots = 4;
    rule.RequiredCharacters = ids;
    auto context = std::make_shared<SetAttackerTeamSelectionContext>();
    context->Restrictions = std::make_shared<StageRestrictions>();
    context->Restrictions->SlotRules = {rule};
    Teams->SetupContext(context);
  }
};

static std::string Read(const CharacterMultiSelect& select) {
  std::string ids;
  for (const auto& card : select.GetCharacterContexts()) ids += card->CharacterData->GameItem->Id() + " ";
  return ids;
}

TEST_F(RosterFilterTest, SelectedCharactersComeFirstWhateverTheFilters) {
  CharacterMultiSelectHelper<Card> select(6);
  select.RefreshTeamSelectionStrategy();
  EXPECT_EQ(Teams->CurrentContext()->BattleApproach(), EBattleApproach::None);
  int32_t finished = 0;
  select.ApplySorting().WhenDone([&](bool) { ++finished; });
  EXPECT_EQ(Read(select), "chief judge wall sage mend ");

  auto strengthOf = [](const char* id) {
    return Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(id)->GetAttributes();
  };
  select.CurrentSelectedCharacters[0] = strengthOf("wall");
  select.CurrentSelectedCharacters[3] = strengthOf("mend");
  select.ApplySorting();
  EXPECT_EQ(Read(select), "wall mend chief judge sage ");
  Teams->CurrentStrategy().ApplyFilter(
      RosterFilterSets::Characters{Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId("judge")});
  select.ApplyFilters();
  EXPECT_EQ(Read(select), "wall mend judge ");
  EXPECT_EQ(select.GetCharacterContext(strengthOf("ember")->GameItem->HashId()), nullptr);

  Teams->CurrentStrategy().ApplyFilter(std::nullopt);
  ASSERT_TRUE(Locator().Resolve<InventoryFacade>()->UnlockCharacter("ember"));
  ASSERT_TRUE(App->FramesUntil([&] { return select.GetUnlockedCharactersCount() == 6; }));
  EXPECT_EQ(select.GetCharacterContexts().size(), 6u);
  EXPECT_EQ(finished, 1);
}

TEST_F(RosterFilterTest, FiltersOfATeamOnlyListSelectableCharacters) {
  const auto screen = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": "Choice",
    "RosterFilterManager": { "_isTeamSelect": true },
    "RosterFilterViewModel": { "FilterOptionElement": "#FilterRow", "FiltersScrollRect": "#Options" },
    "children": [{ "copy": "Assets/Features/Collection/filters.template" }] })");
  auto& panel = *Engine::Copy(screen).Find<RosterFilterViewModel>();
  panel.OnShow();
  RosterFilterManager& manager = panel.Manager();
  EXPECT_EQ(RosterFilterManager::Instance().Get(), &manager);

  const char *available = RosterFilterSets::AVAILABLE_CATEGORY, *unlocked = RosterFilterSets::UNLOCKED_ID,
             *locked = RosterFilterSets::LOCKED_ID;
  const TeamSelectionStrategy& strategy = Teams->CurrentStrategy();
  ChooseAmong({"wall", "ember", "frost"});
  ASSERT_EQ(strategy.RestrictedCharacters().size(), 3u);
  manager.AddOrRemoveFilter(true, available, unlocked);
  EXPECT_EQ(strategy.FilteredCharacters()->size(), 1u);
  EXPECT_FALSE(manager.ShouldGrayOutFilter(locked));
  EXPECT_EQ(manager.GetFilterAmountInCategory(available), 1u);
  manager.AddOrRemoveFilter(true, available, locked);
  EXPECT_EQ(strategy.FilteredCharacters()->size(), 3u);
  manager.AddOrRemoveFilter(true, available, "no such filter");
  EXPECT_EQ(manager.GetTotalFilterAmount(), 2u);

  ChooseAmong({"nobody"});
  Morvent::UIManager::Instance().NotifyViewStateChanged("", "CHARACTER_SELECT_POPUP", 1, {});
  EXPECT_TRUE(panel.NoResultsPanel);
  EXPECT_EQ(panel.NoResultsLabel, "No matching hero can join this team.");
  EXPECT_FALSE(manager.ShouldGrayOutFilter(locked));  // an active filter can be switched off
  manager.ShowAll();
  EXPECT_FALSE(panel.NoResultsPanel);
  EXPECT_TRUE(manager.ShouldGrayOutFilter(locked));
  EXPECT_EQ(strategy.FilteredCharacters(), std::nullopt);
  EXPECT_TRUE(Locator().Resolve<CollectionFacade>()->CurrentAppliedFilters.empty());
}

}  // namespace
}  // namespace Quib
