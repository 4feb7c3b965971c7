#include "source/Features/Teams/TeamSelectionViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

DESCRIBE(TeamSelectionViewModel, ViewModel, CanClick, IsBlockedByMandatoryRule, CanHeal, Title, MainDescription,
         CoverImage, CoverColor, HasTotem, IsLoadingTotemImage, ShowRegionBanner, TotemImage, TotemImageMask,
         FinishSelection, OpenCharacterSelectionPopup, OpenCharacterHealPopup);

void TeamSelectionViewModel::InitializeScreen() { Engine::NotBuilt("TeamSelectionViewModel::InitializeScreen"); }

void TeamSelectionViewModel::SetScreenData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* context = data.As<std::shared_ptr<TeamSelectionContext>>();
  _context = context ? *context : nullptr;
}

void TeamSelectionViewModel::OnScreenShow() { Engine::NotBuilt("TeamSelectionViewModel::OnScreenShow"); }
void TeamSelectionViewModel::OnScreenHide() { Engine::NotBuilt("TeamSelectionViewModel::OnScreenHide"); }

void TeamSelectionViewModel::FinishSelection() {
  Morvent::EventProxy::InvokeAtEndOfFrame(Engine::Bind(this, [this] { Finish(/*isConfirmed=*/false); }), this);
}

void TeamSelectionViewModel::OpenCharacterSelectionPopup() {
  Morvent::UIManager::Instance().ChangeState("CHARACTER_SELECT_POPUP", _context);
}
void TeamSelectionViewModel::OpenCharacterHealPopup() {
  Morvent::UIManager::Instance().ChangeState("CHARACTER_HEAL_POPUP", _context);
}

}  // namespace Quib
