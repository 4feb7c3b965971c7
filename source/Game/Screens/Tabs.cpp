#include "source/Game/Screens/Tabs.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

DESCRIBE(TabControllerViewModel, NavigationConfigurerViewModel, TabClickSoundName, startTabId, RefreshActiveTabs);
DESCRIBE(TabElementViewModel, ViewModel, _enableReactivation, OnTabButtonClicked);

void TabControllerViewModel::OnShow() {
  NavigationConfigurerViewModel::OnShow();
  if (!_viewsList.empty()) return;
  if (!_audioFacade) _audioFacade = Glidan::ServiceFactory::Instance().Resolve<IAudioPlayerFacade>(true);
  for (ITabElement* page : Owner().FindAllBelow<ITabElement>(true)) {
    page->SetController(this);
    _viewsList.emplace_back(page);
  }
  if (_viewsList.empty()) return;
  ActivateTabs(startTabId >= 0 ? startTabId : _viewsList[0]->GetTabId());
}

// A page may choose another tab while it opens or closes. Then the latest choice holds, and earlier ones open no more
// pages.
void TabControllerViewModel::ActivateTabs(int32_t tabId) {
  const int32_t choice = ++_choiceCount;
  for (size_t i = _activeViewsList.size(); i-- > 0;) {
    const auto page = _activeViewsList[i];
    if (page && IsActiveTabId(page->GetTabId(), tabId)) continue;
    _activeViewsList.erase(_activeViewsList.begin() + std::ptrdiff_t(i));
    if (page) page->Deactivate();
    if (choice != _choiceCount) return;
  }
  if (_viewsList.empty()) return;
  if (_audioFacade) _audioFacade->Play2DAndForget(TabClickSoundName);
  for (const auto& page : PageList(_viewsList)) {
    if (!page || !IsActiveTabId(page->GetTabId(), tabId)) continue;
    if (std::ranges::find(_activeViewsList, page) != _activeViewsList.end()) {
      page->Reactivate();
    } else {
      _activeViewsList.push_back(page);
      page->Activate();
    }
    if (choice == _choiceCount) continue;
    // A page may have closed and opened again to reload its data. If another tab was chosen in between, the page has to
    // close again.
    if (page && std::ranges::find(_activeViewsList, page) == _activeViewsList.end()) page->Deactivate();
    return;
  }
}

void TabControllerViewModel::OnHide() {
  NavigationConfigurerViewModel::OnHide();
  ++_choiceCount;
  const PageList active = std::exchange(_activeViewsList, {});
  const PageList all = std::exchange(_viewsList, {});
  for (const auto& page : active) {
    if (page) page->Deactivate();
  }
  for (const auto& page : all) {
    if (page) page->OnDismiss();
  }
}

void TabControllerViewModel::RefreshActiveTabs() {
  const int32_t choice = _choiceCount;
  for (const auto& page : PageList(_activeViewsList)) {
    if (!page) continue;
    page->Deactivate();
    if (choice == _choiceCount) page->Activate();
    if (choice != _choiceCount) return;
  }
}

void TabControllerViewModel::GetContextAsync(const Engine::Callback<void(const Engine::Any&)>& callback,
                                             int32_t tabId) {
  if (callback) callback(GetContext(tabId));
}

bool TabControllerViewModel::IsActiveTab(int32_t tabId) const {
  return std::ranges::any_of(_activeViewsList,
                             [tabId](const auto& page) { return page && IsActiveTabId(page->GetTabId(), tabId); });
}

int32_t TabControllerViewModel::GetActiveTabIds() const {
  int32_t ids = 0;
  for (const auto& page : _activeViewsList) ids |= page ? page->GetTabId() : 0;
  return ids;
}

void TabElementViewModel::Activate() {
  if (_tabIsActive) return;
  _tabIsActive = true;
  OnTabSelected(_tabController->GetContext(GetTabId()));
}

void TabElementViewModel::Deactivate() {
  if (!_tabIsActive) return;
  _tabIsActive = false;
  OnTabUnselected();
}

void TabElementViewModel::Reactivate() {
  if (_enableReactivation) Deactivate();
  Activate();  // reactivating may have closed it just now, to reload its data
}

void TabElementViewModel::OnTabButtonClicked() { _tabController->ActivateTabs(GetTabId()); }

}  // namespace Quib
