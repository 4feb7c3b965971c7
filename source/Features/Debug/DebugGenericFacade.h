#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class GIModel;
class PlayerItem;
struct LoginCalendarInfo;

struct DebugGenericBasicItem {
  std::string TemplateName, TemplateId;
};

// What the developers' menu asks of the server. Each request is a cheat; where no program lets cheats in nothing happens,
// and whoever asks is answered all the same.
class DebugGenericFacade : public Engine::Object {
 public:
  using Done = Engine::Callback<void()>;
  using Item = std::shared_ptr<PlayerItem>;
  using ItemReceiver = Engine::Callback<void(const Item&)>;  // null: the player has none
  using Items = std::vector<Item>;
  using Templates = std::vector<DebugGenericBasicItem>;
  using Calendar = std::shared_ptr<LoginCalendarInfo>;
  using BoostLevels = std::map<std::string, std::map<std::string, int16_t>>;  // by group and category

  // ---- Items
  void RequestItemIncrement(const std::string& itemId, int32_t amount, bool sharedModel, ItemReceiver callback);
  void RequestMultipleItems(const std::vector<std::shared_ptr<GIModel>>& items, int32_t amount, Done callback);
  void RequestLevel(int32_t level, Done callback);  // the player's, without the experience that it takes

  // ---- Characters. Whom he hasn't got yet he gets
  void RequestBatchCharacterUpgrade(const std::vector<std::string>& characterIds, int32_t level, int32_t quality,
                                    int32_t evolution, int32_t promotion,
                                    Engine::Callback<void(const Items&)> callback);
  void RequestOwnedCharacterPromotion(const std::string& characterId, int32_t amount, ItemReceiver callback);
  void RequestStatBoosts(const BoostLevels& levels, Done callback);  // in place of all that he has

  // ---- Letters: those that he has had can come again
  void RequestListInboxMessageTemplates(Engine::Callback<void(const Templates&)> onSuccess);
  void RequestSendInboxMessage(const std::string& templateId, int64_t durationInMillis, Done callback);

  // ---- Time
  void RequestLoginCalendarSetCurrentDay(const Calendar& calendar, int32_t newIndex, Done callback);
  void RequestAllCalendars(const std::vector<Calendar>& calendars, int32_t newIndex, Done callback);
  void RequestTime(int32_t minutes, Done callback);  // the server's clock goes forward, or back

  // ---- Modes
  void RequestMaximizeTierStars();  // all stages of the campaigns are won
  void RequestEnduranceTowerExhaustAllCharacters();
  void RequestEnduranceTowerReviveAllCharacters();
  bool AreTowersOpen() const { return _areTowersOpen; }  // he may fight on any stage
  bool ToggleEnableEnduranceTowerStages();               // whether they are now
  void RequestSkipFtue();                                // the steps of the tutorial end as they begin

 private:
  static bool Ask(const std::string& cheat, Done done);  // false: nobody takes it
  static bool AskTowers(const std::string& deed);

  bool _areTowersOpen = false;
};

}  // namespace Quib
