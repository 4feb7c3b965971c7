#pragma once

#include <string>
#include <vector>

#include "source/Game/Screens/NavigationConfigurerViewModel.h"

namespace Quib {

struct IAudioPlayerFacade;

// Pages behind tab buttons. Tab ids are sets of bits: a page belongs to each tab all of whose bits it has.
class ITabController {
 public:
  virtual ~ITabController() = default;
  virtual void RefreshActiveTabs() = 0;  // the pages load their context again
  virtual void ActivateTabs(int32_t tabId) = 0;
  virtual Engine::Any GetContext(int32_t tabId) = 0;
  virtual void GetContextAsync(const Engine::Callback<void(const Engine::Any&)>& callback, int32_t tabId) = 0;
};
class ITabElement {
 public:
  virtual ~ITabElement() = default;
  virtual int32_t GetTabId() const = 0;
  virtual void Activate() = 0;
  virtual void Deactivate() = 0;
  virtual void OnDismiss() = 0;  // the whole screen is closed
  virtual void SetController(Engine::Ref<ITabController> controller) = 0;
  virtual void Reactivate() = 0;  // its tab was chosen once more
};

// A screen with tabs: collects the pages below it when it is shown and opens the first one, or startTabId.
class TabControllerViewModel : public NavigationConfigurerViewModel, public ITabController {
 public:
  void OnShow() override;
  void OnHide() override;
  void RefreshActiveTabs() override;
  void ActivateTabs(int32_t tabId) override;
  using NavigationConfigurerViewModel::GetContext;
  Engine::Any GetContext(int32_t tabId) override = 0;  // what the pages of a tab show
  void GetContextAsync(const Engine::Callback<void(const Engine::Any&)>& callback, int32_t tabId) override;

  bool IsActiveTab(int32_t tabId) const;
  int32_t GetActiveTabIds() const;  // of all active pages together
  static bool IsActiveTabId(int32_t targetTabId, int32_t tabId) { return (tabId & ~targetTabId) == 0; }

 protected:
  std::string TabClickSoundName = "sfx_ui_button_select_filter";
  int32_t startTabId = -1;  // below 0: the first page's

 private:
  using PageList = std::vector<Engine::Ref<ITabElement>>;
  PageList _viewsList, _activeViewsList;
  int32_t _choiceCount = 0;
  Engine::Ref<IAudioPlayerFacade> _audioFacade;
  DESCRIBED(TabControllerViewModel)
};

// A page. It loads its data each time that it is selected.
class TabElementViewModel : public ViewModel, public ITabElement {
 public:
  void OnDismiss() override {}
  void Activate() final;
  void Deactivate() final;
  void SetController(Engine::Ref<ITabController> controller) final { _tabController = controller; }
  void Reactivate() final;
  virtual void OnTabSelected(const Engine::Any& context) = 0;
  virtual void OnTabUnselected() {}
  void OnTabButtonClicked();

 protected:
  Engine::Ref<ITabController> _tabController;
  bool _tabIsActive = false;

 private:
  bool _enableReactivation = false;  // loads its data again when its tab is chosen once more
  DESCRIBED(TabElementViewModel)
};

}  // namespace Quib
