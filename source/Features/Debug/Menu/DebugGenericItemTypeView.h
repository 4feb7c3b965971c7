#pragma once

#include "source/Features/Debug/Menu/DebugGenericItemView.h"

namespace Engine {
struct Label;
}

namespace Quib {

class StatBoostConfig;
struct DebugGenericBasicItem;

// A title of the developers' menu that opens the rows below it. The rows are created when it is first opened, since
// there may be hundreds.
class DebugGenericItemTypeView : public Engine::Component {
 public:
  // For items of the catalogue.
  void Initialize(const DebugGenericItemType& look, Engine::Ref<Engine::SceneObject> container);
  // For all other rows. A second call adds rows of another type.
  void Initialize(EGenericItemType type, const std::string& labelText, const DebugGenericItemType& look,
                  Engine::Ref<Engine::SceneObject> container);
  void SetTitle(const std::string& title);

  void Toggle();
  void SetExpanded(bool value);
  void UpdateFilter(const std::string& text);  // filters the rows that already exist; an empty text hides all

 private:
  using Look = DebugGenericItemType;
  void MoveInto(Engine::Ref<Engine::SceneObject> container);
  void Build();
  void AddItems(const Look& look);
  void AddRows(EGenericItemType type, const Look& look);
  template <class Row>
  Row& Add(const Engine::Ref<Row>& original);
  DebugGenericItemView& AddRow(EGenericItemType type, const std::string& id, const std::string& title, const Look& look,
                               Engine::Any context = {}, const std::string& buttonText = "");

  void AddLetters(const Look& look, const std::vector<DebugGenericBasicItem>& templates);
  void AddLoginCalendars(const Look& look);
  void AddAllCalendars(const Look& look);
  void AddAllStatBoostCategories(const Look& look, const StatBoostConfig& config);
  void AddStatBoosts(const Look& look, const StatBoostConfig& config);

  Engine::Ref<Engine::Label> LabelText;
  Engine::Ref<DebugGenericGameItemView> GameItemTemplate;
  Engine::Ref<DebugGenericItemView> GenericTypeTemplate;
  bool _isExpanded = false;
  std::vector<Engine::Callback<void()>> _builders;  // create the rows that don't exist yet
  std::vector<Engine::Ref<BaseDebugGenericItemView>> _rows;
  DESCRIBED(DebugGenericItemTypeView)
};

}  // namespace Quib
