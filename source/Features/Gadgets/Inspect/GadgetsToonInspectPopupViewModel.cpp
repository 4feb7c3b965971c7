#include "source/Features/Gadgets/Inspect/GadgetsToonInspectPopupViewModel.h"

#include "engine/core/Text.h"
#include "engine/render/Texture.h"
#include "framework/UI/UIManager.h"
#include "protocol/player_gadgets.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(GadgetsToonInspectPopupViewModel, ViewModel, ToonTeam, CharacterName, ShowNoGadgetsMessage, CharacterGadgets,
         GadgetSetDescriptionItemContexts, ClosePopup);
DESCRIBE(GadgetItemInspectViewModel, ViewModel, SetIconPath, RarityFrame, PrimaryStatIcon, Level);
DESCRIBE(GadgetBattleTopMessageViewModel, ViewModel, ShowTopMessage);

// ---- What a fighter wears

void GadgetsToonInspectPopupViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&GadgetsToonInspectPopupViewModel::HandleEndMatch>(this);
}

void GadgetsToonInspectPopupViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _vadovCharacter = data.As<Battle::VadovCharacter>();
}

void GadgetsToonInspectPopupViewModel::OnShow() {
  ViewModel::OnShow();
  ClearBindings();
  if (!_vadovCharacter) return;
  const auto service = The<GadgetService>();
  const std::string& id = _vadovCharacter->GameItemId();
  const auto gadgets = service->GetBattleGadgetsByCharacter(id, _vadovCharacter->Team);
  const bool isOurs = _vadovCharacter->Team == Battle::EVadovTeam::Team1;
  ToonTeam = Localized(isOurs ? "gadget_inspect_popup_ally_title" : "gadget_inspect_popup_enemy_title");
  const auto item = The<GameItemFacade>()->GetModelById(id);
  CharacterName = item ? item->Name() + "_name" : "";
  ShowNoGadgetsMessage = gadgets.empty();
  CharacterGadgets = gadgets;

  const auto counts = service->CountGadgetsBySet(gadgets);
  std::vector<GadgetSetDescriptionItemContext> sets;
  for (const auto& [set, count] : counts) {
    const auto base =
        std::ranges::find_if(counts, [&](const auto& other) { return other.first->Id() == set->BaseSetId(); });
    sets.push_back({.GadgetSet = set,
                    .CurrentCount = count,
                    .CurrentBaseCount = base == counts.end() ? 0 : base->second,
                    .CharacterId = id,
                    .CharacterInjectedSkills = GetGadgetSetActiveSkills(*set)});
  }
  std::ranges::stable_sort(sets, {}, [&](const GadgetSetDescriptionItemContext& set) {
    return std::pair(-set.CurrentCount, Engine::ToLower(Localized(set.GadgetSet->GetLocalizationKey("TITLE"))));
  });
  GadgetSetDescriptionItemContexts = sets;
}

void GadgetsToonInspectPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

GadgetsToonInspectPopupViewModel::Skills GadgetsToonInspectPopupViewModel::GetGadgetSetActiveSkills(
    const GIGadgetSet& set) const {
  const auto gadgets = The<GadgetService>();
  const auto& skillData = VadovDataProviderFactory::GetFactory()->GetSkillDataProvider();
  Skills skills;
  for (const Battle::VadovPassiveSkill* skill : _vadovCharacter->PassiveSkills()) {
    if (!Battle::ISkill::IsGadgetSkill(*skill)) continue;
    const auto [source, count] = gadgets->GetGadgetSetBySkill(skill->Id);
    if (source && source->Id() == set.Id()) skills.push_back(skillData->GetSkill(skill->Id));
  }
  std::ranges::stable_sort(skills,
                           [](const auto& a, const auto& b) { return BattleFacade::CompareSkills(*b, *a) < 0; });
  return skills;
}

// ---- A gadget

void GadgetItemInspectViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* gadget = data.As<Battle::BattleGadget>();
  if (!gadget) return ClearBindings();
  Client::TPlayerGadget record;
  record.GadgetRarityId = gadget->RarityId;
  record.GadgetSetId = gadget->SetId;
  record.PrimaryStat->Stat = int32_t(gadget->PrimaryStatType);
  Level = gadget->Level;
  _look.Load(std::make_shared<PlayerItemGadget>(record, ""),
             Engine::Bind<&GadgetItemInspectViewModel::HandleLook>(this));
}
void GadgetItemInspectViewModel::OnHide() {
  _look.Clear();
  ViewModel::OnHide();
}
void GadgetItemInspectViewModel::HandleLook() {
  SetIconPath = _look.SetIconPath;
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
}

// ---- The hint

void GadgetBattleTopMessageViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&GadgetBattleTopMessageViewModel::OnEnterVadovCamera,
                   &GadgetBattleTopMessageViewModel::OnExitVadovCamera>(this);
  UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&GadgetBattleTopMessageViewModel::HandleViewStateChange>(this));
}
void GadgetBattleTopMessageViewModel::OnShow() {
  ViewModel::OnShow();
  TryShowTopMessage();
}

bool GadgetBattleTopMessageViewModel::TryShowTopMessage() {
  const auto gadgets = The<GadgetService>();
  ShowTopMessage = gadgets && gadgets->HasGadgetsFeature() &&
                   !PlayerPrefsPersistenceService::GetBool("HAS_PLAYER_SEEN_INSPECT_LABEL_PREFS_KEY");
  return ShowTopMessage;
}

void GadgetBattleTopMessageViewModel::HandleViewStateChange(const std::string&, const std::string& current, int32_t,
                                                            const Engine::Any&) {
  if (current == GadgetsStates::TOON_GADGET_INSPECT_POPUP) ShowTopMessage = false;
}

}  // namespace Quib
