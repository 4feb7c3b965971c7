#include "source/Features/Legal/Popups/ConsentPopups.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Components/TextMeshProHyperlinkOpener.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Features/Legal/TermsOfServiceAnalyticsController.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DocumentPopupViewModel, InitializableViewModel, OnTermsOfServiceClick, OnPrivacyPolicyClick, _hyperlinkOpener);
DESCRIBE(TermsOfServicePopupViewModel, DocumentPopupViewModel, OnAgreeButtonClick);
DESCRIBE(GDPRPopupViewModel, DocumentPopupViewModel, OnAcceptButtonClick, OnDenyButtonClick);

void DocumentPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_hyperlinkOpener) return;
  _hyperlinkOpener->OnTextLinkClick = Engine::Bind<&DocumentPopupViewModel::OnDescriptionTextClick>(this);
}
void DocumentPopupViewModel::OnHide() {
  InitializableViewModel::OnHide();
  if (_hyperlinkOpener) _hyperlinkOpener->OnTextLinkClick = {};
}

void DocumentPopupViewModel::OnTermsOfServiceClick() { The<HelpFacade>()->ShowTerms(); }
void DocumentPopupViewModel::OnPrivacyPolicyClick() { The<HelpFacade>()->ShowPrivacy(); }
void DocumentPopupViewModel::OnDescriptionTextClick(const std::string& linkId) {
  if (linkId == "TermsOfService") return OnTermsOfServiceClick();
  if (linkId == "PrivacyPolicy") return OnPrivacyPolicyClick();
  throw Engine::InvalidOperationError(linkId + " is not a valid link identifier.");
}

void DocumentPopupViewModel::Close(const Engine::Callback<void()>& callback) {
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::TERMS_OF_SERVICE_LAYER);
  callback();
}

void TermsOfServicePopupViewModel::OnShow() {
  DocumentPopupViewModel::OnShow();
  TermsOfServiceAnalyticsController::TrackShowTermsOfService();
}
void TermsOfServicePopupViewModel::OnAgreeButtonClick() {
  TermsOfServiceAnalyticsController::TrackAcceptTermsOfService();
  Close(_context.AgreeCallback);
}

void TermsOfServicePopupViewModel::SetData(const Engine::Any& data) {
  DocumentPopupViewModel::SetData(data);
  if (const auto* context = data.As<TermsOfServicePopupContext>()) _context = *context;
}
void GDPRPopupViewModel::SetData(const Engine::Any& data) {
  DocumentPopupViewModel::SetData(data);
  if (const auto* context = data.As<GDPRPopupContext>()) _context = *context;
}

}  // namespace Quib
