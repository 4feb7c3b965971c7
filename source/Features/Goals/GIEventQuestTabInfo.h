#pragma once

#include "protocol/quest_tabs.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A tab of the goals' screen, for the quests of one or more events.
class GIEventQuestTabInfo : public CatalogueItem<Client::TEventQuestTab, GameItemType::EventQuestsTab> {
 public:
  int32_t Priority() const { return Data().Priority; }  // lower first
  bool HighlightTab() const { return Data().HighlightTab; }
  std::string LabelKey() const {  // empty if there is none
    const auto& texts = Data().LocalizationKeysMap.Entries();
    return texts.empty() ? "" : texts.back().second;
  }
  Client::TEQuestEventType TabType() const { return Data().QuestEventType; }
};

}  // namespace Quib
