#include "source/Features/Goals/GIEventQuestTabInfo.h"

#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

using namespace Client;

// If the server lists no tabs, all events share this one.
static TEventQuestTab OnlyTab() {
  TEventQuestTab tab;
  tab.Id = tab.Name = "event_quests_tab";
  tab.LocalizationKeysMap["event_quests_tab"] = "event_quests_tab";
  return tab;
}

static void MakeTabs(const ModelList::Response& response, ModelList::Models& models) {
  const auto& tabs = static_cast<const TListModelsResponse&>(*response).ListEventQuestTabsResponse;
  for (const TEventQuestTab& tab : tabs->EventQuestTabs)
    ModelList::AddModel<GIEventQuestTabInfo>(response, tab, models);
  if (tabs.IsSet() && tabs->EventQuestTabs.empty()) models.push_back(MakeItem<GIEventQuestTabInfo>(OnlyTab()));
}
static const ModelList::Entry _tabs = ModelList{&TListModelsResponse::Own, GIEventQuestTabInfo::List, &MakeTabs};

}  // namespace Quib
