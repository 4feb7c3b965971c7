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

// Leads a player who lacks something to the store and back to where he was. He is asked first; in the store he may lack
// something else, so ways lie on top of each other.
class StoreLinkFacade : public Engine::Object {
 public:
  using Price = std::vector<GIQuantifiedGameItemReference>;

  virtual bool NeedLinkToStore(const GIRecipe& recipe) const;  // the player lacks something that can be bought
  virtual bool NeedLinkToStore(const Price& price) const;
  virtual void LinkToStore(const GIRecipe& recipe);
  virtual void LinkToStore(const Price& price);
  virtual void LinkToStore(EStoreElement sessionType, int32_t neededAmount);

  virtual bool IsRunning() const { return _asked || !_entered.empty(); }
  EStoreElement CurrentSessionType() const;  // what the player lacks
  void ConfirmSession();                     // the player goes to the store
  virtual void CancelSession();              // the player stays
  bool ExitStoreSession();                   // the player comes back; false: he has gone nowhere
  void CleanSession() { _entered.clear(); }  // the player doesn't come back

  bool ShouldHideHomeButton() const { return _hideHomeButton; }
  void SetHideHomeButton(bool hide) { _hideHomeButton = hide; }

 private:
  struct Session {
    EStoreElement Element;
    std::string StateBelow;                                  // on the question's layer; "": none
    std::vector<std::pair<std::string, Engine::Any>> Shown;  // all states, with their contexts
  };

  void LinkToStore(const std::vector<RecipeIngredient>& missing, bool tellsAmount);
  void Ask(EStoreElement element);
  static void Restore(const std::string& state, const Engine::Any& context);

  std::optional<Session> _asked;
  std::vector<Session> _entered;  // the newest last
  bool _hideHomeButton = false;
};

}  // namespace Quib
