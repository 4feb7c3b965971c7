#include "source/Features/Teams/Rules/RestrictionTextViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RestrictionTextViewModel, SimpleTextViewModel, CanvasGroupAlpha, _enabledAlpha, _disabledAlpha);

void RestrictionTextViewModel::SetData(const Engine::Any& data) {
  const auto* rule = data.As<GISlotRuleLocalization>();
  if (!rule) return;
  SimpleTextViewModel::SetData(rule->LocKey);
  _relatedRules = rule->RelatedRules;
}

void RestrictionTextViewModel::OnShow() {
  SimpleTextViewModel::OnShow();
  const auto selection = The<TeamSelectionFacade>();
  for (auto* event : {&selection->OnSelectionUpdated, &selection->OnTeamCharacterChanged}) {
    event->Add(Engine::Bind<&RestrictionTextViewModel::UpdateAlpha>(this));
  }
  UpdateAlpha();
  if (!Text->empty()) StartRoutine(ReportShown());
}
Engine::Routine RestrictionTextViewModel::ReportShown() {
  co_await Engine::NextFrame();  // until the line is laid out
  Morvent::MessageRouter::RaiseMessage(RestrictionTextShownMessage());
}
void RestrictionTextViewModel::OnHide() {
  if (const auto selection = The<TeamSelectionFacade>()) {
    for (auto* event : {&selection->OnSelectionUpdated, &selection->OnTeamCharacterChanged}) {
      event->Remove(Engine::Bind<&RestrictionTextViewModel::UpdateAlpha>(this));
    }
  }
  SimpleTextViewModel::OnHide();
}

void RestrictionTextViewModel::UpdateAlpha() {
  const bool isOpen = _relatedRules.empty() || The<TeamSelectionFacade>()->HasAvailableRelatedRule(_relatedRules);
  CanvasGroupAlpha = isOpen ? _enabledAlpha : _disabledAlpha;
}

}  // namespace Quib
