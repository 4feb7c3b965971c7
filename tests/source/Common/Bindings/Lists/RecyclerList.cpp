/*
 * Describes the view models of RecyclerList.h with their bindable properties.
 */
#include "tests/source/Common/Bindings/Lists/RecyclerList.h"

namespace RecyclerListTestWorld {

DESCRIBE(ElementViewModel, Quib::ViewModel);
DESCRIBE(ListViewModel, Quib::ViewModel, Numbers, Context, Chosen);

}  // namespace RecyclerListTestWorld
