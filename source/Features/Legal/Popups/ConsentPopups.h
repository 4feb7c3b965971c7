#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Legal/GDPRPopupContext.h"
#include "source/Features/Legal/TermsOfServicePopupContext.h"

namespace Quib {

class TextMeshProHyperlinkOpener;

// A popup with a question whose text links to documents.
class DocumentPopupViewModel : public InitializableViewModel {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnTermsOfServiceClick();
  void OnPrivacyPolicyClick();

 protected:
  void Close(const Engine::Callback<void()>& callback);  // closes first, because `callback` may open the next popup

 private:
  void OnDescriptionTextClick(const std::string& linkId);

  Engine::Ref<TextMeshProHyperlinkOpener> _hyperlinkOpener;
  DESCRIBED(DocumentPopupViewModel)
};

class TermsOfServicePopupViewModel : public DocumentPopupViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnAgreeButtonClick();

 private:
  TermsOfServicePopupContext _context;
  DESCRIBED(TermsOfServicePopupViewModel)
};

class GDPRPopupViewModel : public DocumentPopupViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnAcceptButtonClick() { Close(_context.AcceptCallback); }
  void OnDenyButtonClick() { Close(_context.DenyCallback); }

 private:
  GDPRPopupContext _context;
  DESCRIBED(GDPRPopupViewModel)
};

}  // namespace Quib
