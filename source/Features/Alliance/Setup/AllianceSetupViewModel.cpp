/*
 * Fills a form with the details of an alliance, loads the emblems and palettes to choose from, and
 * sends the result to AllianceFacade to create or edit the alliance. OnTabSelected starts it all;
 * the flag lists appear only when the last part has reported back. Choosing a part stores its id
 * and redraws the tiles through ShowFlag. Chosen gathers the form again for both buttons, which
 * stay disabled while flags load, a request runs or the name is too short.
 */
#include "source/Features/Alliance/Setup/AllianceSetupViewModel.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/InputFieldBinding.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAlliance.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceSetupViewModel, AlliancePage, AllianceName, AllianceMessage, FlagSourceList, FlagPaletteList,
         InvitationOnlyToggle, InvitePolicy, MinimumPlayerLevelSlider, MinimumTrophyCountSlider,
         MinimumPlayerLevelLabel, MinimumTrophyCountLabel, CreateCost, CreateCostItem, ActionButtonEnabled,
         InvitationOnlyTogglePressed, CreateButtonClicked, SaveButtonClicked, CloseButtonClicked);

using Setup = AllianceSetupViewModel;

void Setup::HandleCreation() {
  AlliancePage::HandleCreation();
  const auto updateButton = Engine::Bind(this, [this](const Engine::Any&) { UpdateActionButtonState(); });
  const auto showLabels = Engine::Bind(this, [this](const Engine::Any&) { ShowLabels(); });
  AllianceName.OnPropertyChanged.Add(updateButton);
  // The request flag is observed like the name, so the button follows the start and the end of a
  // request.
  _isRequesting.OnPropertyChanged.Add(updateButton);
  MinimumPlayerLevelSlider.OnPropertyChanged.Add(showLabels);
  MinimumTrophyCountSlider.OnPropertyChanged.Add(showLabels);
}

void Setup::OnTabSelected(const Engine::Any& context) {
  const auto* given = context.As<AllianceSetupContext>();  // null: the player creates a new alliance
  // Without a context the form starts from the facade's draft, and the alliance id is that of a
  // default context.
  const auto setup = given ? *given : AllianceSetupContext{.Details = The<AllianceFacade>()->UnpaidAllianceDraft};
  _allianceId = setup.AllianceId;
  // The chosen ids must be set before LoadFlags, since Choose looks for them as soon as loading
  // ends.
  _flagSource = setup.Details.FlagSourceId;
  _flagPalette = setup.Details.FlagPaletteId;
  AllianceName = setup.Details.Name;
  AllianceMessage = setup.Details.Description;
  ShowRequirements(setup.Details);
  ShowPrice();
  LoadFlags();
}

void Setup::OnTabUnselected() {
  // Empties the bound lists before the pictures are released, so they no longer offer the cleared
  // parts.
  FlagSourceList = FlagParts();
  FlagPaletteList = FlagParts();
  for (const FlagParts& parts : {_sources, _palettes}) {
    for (const auto& part : parts) part->Art.Clear();  // rows may keep the part alive, and its pictures with it
  }
  _sources.clear();
  _palettes.clear();
}

void Setup::CloseButtonClicked() {
  static constexpr int32_t editLayer = 1;
  Morvent::UIManager::Instance().DisableLayer(editLayer);
}

// ---- Conditions for joining

static constexpr int32_t _trophyStep = 100;

// Rounds in the same way as the label, so that the server gets the number that the player sees.
static int32_t Steps(const SliderMinMaxValue& slider) { return int32_t(std::nearbyint(slider.SliderValue)); }

void Setup::ShowRequirements(const AllianceDetails& details) {
  static constexpr float maxTrophySteps = 500;
  // Deliberately the opposite value, because the next call flips it. For InviteOnly it is false
  // here, becomes true there, and the matching policy text is set along with it.
  InvitationOnlyToggle = details.Policy != EAlliancePolicy::InviteOnly;
  InvitationOnlyTogglePressed();
  const auto highest = float(The<InventoryFacade>()->PlayerExperience.MaxLevel);
  MinimumPlayerLevelSlider = SliderMinMaxValue{1, highest, float(std::max(details.MinimumLevel, 1))};
  // The integer division drops a remainder: 1250 trophies become step 12, which is shown and saved
  // as 1200. The highest step, 500, stands for 50000.
  MinimumTrophyCountSlider = SliderMinMaxValue{0, maxTrophySteps, float(details.MinimumTrophyCount / _trophyStep)};
}

void Setup::ShowLabels() {
  MinimumPlayerLevelLabel = AllianceWords::MinimumText(Steps(MinimumPlayerLevelSlider));
  // At a slider value of 12.6, Steps gives 13 and the label gets 1300, the same number that Chosen
  // sends.
  MinimumTrophyCountLabel = AllianceWords::MinimumText(Steps(MinimumTrophyCountSlider) * _trophyStep);
}

void Setup::InvitationOnlyTogglePressed() {
  InvitationOnlyToggle = !InvitationOnlyToggle;
  InvitePolicy = InvitationOnlyToggle ? "alliance_policy_invite_only" : "alliance_policy_open";
}

// ---- The flag

void Setup::LoadFlags() {
  const auto alliance = The<GameItemFacade>()->GetFirstOrDefaultItemByType<GIAlliance>();
  _sources = PartsOf(alliance ? alliance->FlagSources() : std::vector<std::string>(), _flagSource);
  _palettes = PartsOf(alliance ? alliance->FlagPalettes() : std::vector<std::string>(), _flagPalette);
  // The extra one keeps the count above zero until all loads are requested, even if some finish at
  // once. With 3 emblems and 2 palettes it starts at 6; five loads and the final call bring it to
  // 0.
  _missingFlags = int32_t(_sources.size() + _palettes.size()) + 1;
  const Engine::Callback<void()> loaded = Engine::Bind<&Setup::HandleFlagLoaded>(this);
  // Loops over a copy, so that the loop stays valid if a callback changes the member list. The
  // count relies on `loaded` being called for failed parts too.
  for (const auto& part : FlagParts(_sources)) part->Art.Load({part->Id, ""}, loaded);
  for (const auto& part : FlagParts(_palettes)) part->Art.Load({"", part->Id}, loaded);
  HandleFlagLoaded();  // for the extra one: all parts are requested now
}

// `chosen` is captured by reference and written on a later click, so it must be a member such as
// _flagSource, never a local variable.
Setup::FlagParts Setup::PartsOf(const std::vector<std::string>& ids, std::string& chosen) {
  FlagParts parts;
  for (const std::string& id : ids) {
    parts.push_back(std::make_shared<AllianceFlagPart>());
    parts.back()->Id = id;
    parts.back()->Select = Engine::Bind(this, [this, id, &chosen] {
      chosen = id;
      ShowFlag();
    });
  }
  return parts;
}

void Setup::HandleFlagLoaded() {
  if (--_missingFlags > 0) return;
  for (FlagParts* parts : {&_sources, &_palettes}) {
    // Parts without an asset name failed to load and aren't offered.
    std::erase_if(*parts, [](const auto& part) { return part->AssetName().empty(); });
    // The id decides between equal names, so the order doesn't depend on which part loaded first.
    std::ranges::sort(*parts, {}, [](const auto& part) { return std::pair(part->AssetName(), part->Id); });
  }
  // Runs before the lists are published, so new tiles already find their selection and palette.
  ShowFlag();
  FlagSourceList = _sources;
  FlagPaletteList = _palettes;
  UpdateActionButtonState();
}

// Selects the chosen part, or the first one if the chosen one isn't available. Returns null if there is none at all.
static std::shared_ptr<AllianceFlagPart> Choose(const Setup::FlagParts& parts, std::string& chosen) {
  // `chosen` is left as it is here, so the id that was given is still what gets sent.
  if (parts.empty()) return nullptr;
  const auto found = std::ranges::find(parts, chosen, &AllianceFlagPart::Id);
  const auto& selected = found == parts.end() ? parts.front() : *found;
  // Writes a fallback back into the member, so that Chosen sends the part that is shown as
  // selected.
  chosen = selected->Id;
  for (const auto& part : parts) part->IsSelected = part == selected;
  return selected;
}

void Setup::ShowFlag() {
  Choose(_sources, _flagSource);
  const auto palette = Choose(_palettes, _flagPalette);
  // A new palette recolours the emblems, so each of their tiles is notified, not just the one
  // whose selection changed.
  for (const auto& part : _sources) {
    if (palette) part->Palette = palette->Art.Palette;
    part->Changed.Raise();
  }
  for (const auto& part : _palettes) part->Changed.Raise();
}

// ---- Founding or saving

void Setup::ShowPrice() {
  const auto recipe = The<AllianceFacade>()->AllianceRecipe();
  // Without a price the two bindings keep their earlier values.
  if (!recipe || recipe->Ingredients().empty()) return;
  const RecipeIngredient& price = recipe->Ingredients().front();
  CreateCost = StringUtils::ToUnitPresentationCommaOnly(price.Amount);
  CreateCostItem = The<GameItemFacade>()->GetGameItemById<GIModel>(price.ItemId);
}

void Setup::UpdateActionButtonState() {
  static constexpr size_t shortestName = 3;
  const std::string name = InputFieldBinding::SafeTrim(AllianceName.Value());
  // Counts UTF-16 units after trimming: " ab " has 2 and is refused, while a letter and an emoji
  // outside the basic plane make 3 and pass.
  ActionButtonEnabled = _missingFlags == 0 && !_isRequesting && Engine::ToUtf16(name).size() >= shortestName;
}

AllianceDetails Setup::Chosen() const {
  return {.Name = InputFieldBinding::SafeTrim(AllianceName.Value()),
          .Description = InputFieldBinding::SafeTrim(AllianceMessage.Value()),
          .FlagSourceId = _flagSource,
          .FlagPaletteId = _flagPalette,
          .Policy = InvitationOnlyToggle ? EAlliancePolicy::InviteOnly : EAlliancePolicy::Open,
          .MinimumLevel = Steps(MinimumPlayerLevelSlider),
          .MinimumTrophyCount = Steps(MinimumTrophyCountSlider) * _trophyStep};
}

void Setup::CreateButtonClicked() {
  if (!ActionButtonEnabled) return;
  // The body is empty on purpose: the captured guard does the work. Both callbacks hold it, so
  // _isRequesting stays set until they are released, which keeps the button disabled.
  const auto end = [wait = GuardFlag(_isRequesting)] {};
  The<AllianceFacade>()->CreateAlliance(Chosen(), end, end);
}
void Setup::SaveButtonClicked() {
  if (!ActionButtonEnabled) return;
  const auto end = [wait = GuardFlag(_isRequesting)] {};
  The<AllianceFacade>()->EditAlliance(_allianceId, Chosen(), end, end);
}

}  // namespace Quib
