#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

class GIRecipe;
enum class EStoreElement : int32_t;
struct GIQuantifiedGameItemReference;
struct RecipeIngredient;

// Asks a player who lacks something whether to go to the store, and leads there and back to the previous screens. In
// the store the player may lack something else, so such sessions can be nested.
class StoreLinkFacade : public Engine::Object {
 public:
  using Price = std::vector<GIQuantifiedGameItemReference>;

  virtual bool NeedLinkToStore(const GIRecipe& recipe) const;  // the player lacks something that can be bought
  virtual bool NeedLinkToStore(const Price& price) const;
  virtual void LinkToStore(const GIRecipe& recipe);
  virtual void LinkToStore(const Price& price);
  virtual void LinkToStore(EStoreElement sessionType, int32_t neededAmount);

  virtual bool IsRunning() const { return _unconfirmed || !_entered.empty(); }
  EStoreElement CurrentSessionType() const;  // what the player lacks
  void ConfirmSession();                     // the player goes to the store
  virtual void CancelSession();              // the player stays
  bool ExitStoreSession();                   // false: there was no session to come back from
  void CleanSession() { _entered.clear(); }  // forgets the ways back

  bool ShouldHideHomeButton() const { return _hideHomeButton; }
  void SetHideHomeButton(bool hide) { _hideHomeButton = hide; }

 private:
  struct Session {
    EStoreElement Element;
    std::string StateBelow;  // the state that the popup with the question has replaced in its layer; "": none
    std::vector<std::pair<std::string, Engine::Any>> Shown;  // the states to come back to, with their contexts
  };

  void LinkToStore(const std::vector<RecipeIngredient>& price, bool showsAmount);
  void OpenConfirmation(EStoreElement element);
  static void Restore(const std::string& state, const Engine::Any& context);

  std::optional<Session> _unconfirmed;  // the player is being asked
  std::vector<Session> _entered;        // the latest one is at the end
  bool _hideHomeButton = false;
};

}  // namespace Quib
