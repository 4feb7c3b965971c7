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

// What the developers' menu does, nearly always by a cheat. In programs that don't accept cheats these do nothing, but
// the callback is still called.
class DebugGenericFacade : public Engine::Object {
 public:
  using Done = Engine::Callback<void()>;
  using Item = std::shared_ptr<PlayerItem>;
  using ItemReceiver = Engine::Callback<void(const Item&)>;  // null: the player doesn't have the item
  using Items = std::vector<Item>;
  using Templates = std::vector<DebugGenericBasicItem>;
  using Calendar = std::shared_ptr<LoginCalendarInfo>;
  using BoostLevels = std::map<std::string, std::map<std::string, int16_t>>;  // by group and category

  // ---- Items
  void RequestItemIncrement(const std::string& itemId, int32_t amount, bool sharedModel, ItemReceiver callback);
  void RequestMultipleItems(const std::vector<std::shared_ptr<GIModel>>& items, int32_t amount, Done callback);
  void RequestLevel(int32_t level, Done callback);  // sets the player's level, without the experience for it

  // ---- Characters. One that the player doesn't have is unlocked first
  void RequestBatchCharacterUpgrade(const std::vector<std::string>& characterIds, int32_t level, int32_t quality,
                                    int32_t evolution, int32_t promotion,
                                    Engine::Callback<void(const Items&)> callback);
  void RequestOwnedCharacterPromotion(const std::string& characterId, int32_t amount, ItemReceiver callback);
  void RequestStatBoosts(const BoostLevels& levels, Done callback);  // replaces all boosts that the player has

  // ---- Inbox messages: those that the player has had can come again
  void RequestListInboxMessageTemplates(Engine::Callback<void(const Templates&)> onSuccess);
  void RequestSendInboxMessage(const std::string& templateId, int64_t durationInMillis, Done callback);

  // ---- Time
  void RequestLoginCalendarSetCurrentDay(const Calendar& calendar, int32_t newIndex, Done callback);
  void RequestAllCalendars(const std::vector<Calendar>& calendars, int32_t newIndex, Done callback);
  void RequestTime(int32_t minutes, Done callback);  // moves the server's clock forward or back

  // ---- Modes
  void RequestMaximizeTierStars();  // wins all stages of the campaigns
  void RequestEnduranceTowerExhaustAllCharacters();
  void RequestEnduranceTowerReviveAllCharacters();
  bool AreTowersOpen() const { return _areTowersOpen; }  // the player may fight on any stage
  bool ToggleEnableEnduranceTowerStages();               // returns whether they are open now
  void RequestSkipFtue();                                // ends each step of the tutorial as it begins

 private:
  static bool SendCheat(const std::string& cheat, Done done);  // false: the cheat isn't accepted
  static bool SendTowerCheat(const std::string& action);

  bool _areTowersOpen = false;
};

}  // namespace Quib
