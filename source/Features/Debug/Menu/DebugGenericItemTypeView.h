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
  void Initialize(const DebugGenericItemType& options, Engine::Ref<Engine::SceneObject> container);
  // For all other rows. A second call adds rows of another type.
  void Initialize(EGenericItemType type, const std::string& labelText, const DebugGenericItemType& options,
                  Engine::Ref<Engine::SceneObject> container);
  void SetTitle(const std::string& title);

  void Toggle();
  void SetExpanded(bool value);
  void UpdateFilter(const std::string& text);  // filters the rows that already exist; an empty text hides all

 private:
  using RowOptions = DebugGenericItemType;
  void MoveInto(Engine::Ref<Engine::SceneObject> container);
  void Build();
  void AddItems(const RowOptions& options);
  void AddRows(EGenericItemType type, const RowOptions& options);
  template <class Row>
  Row& Add(const Engine::Ref<Row>& original);
  DebugGenericItemView& AddRow(EGenericItemType type, const std::string& id, const std::string& title,
                               const RowOptions& options, Engine::Any context = {}, const std::string& buttonText = "");

  void AddInboxMessages(const RowOptions& options, const std::vector<DebugGenericBasicItem>& templates);
  void AddLoginCalendars(const RowOptions& options);
  void AddAllCalendars(const RowOptions& options);
  void AddAllStatBoostCategories(const RowOptions& options, const StatBoostConfig& config);
  void AddStatBoosts(const RowOptions& options, const StatBoostConfig& config);

  Engine::Ref<Engine::Label> LabelText;
  Engine::Ref<DebugGenericGameItemView> GameItemTemplate;
  Engine::Ref<DebugGenericItemView> GenericTypeTemplate;
  bool _isExpanded = false;
  std::vector<Engine::Callback<void()>> _builders;  // create the rows that don't exist yet
  std::vector<Engine::Ref<BaseDebugGenericItemView>> _rows;
  DESCRIBED(DebugGenericItemTypeView)
};

}  // namespace Quib
