#include "source/Features/Debug/Unused/Prototypes.h"

#include <algorithm>

#include "engine/assets/Scenes.h"
#include "source/Common/Bindings/Lists/RecyclerListsManager.h"

namespace Quib {

DESCRIBE(EmptyViewModel, ViewModel);
DESCRIBE(EmptyScrollableViewModel, ViewModel, NullableContexts, _contextsNumber);
DESCRIBE(PaletteObject, Engine::DataAsset, objectName, GradientMap0, GradientMap1, GradientMap2);
DESCRIBE(DebugCharacterHeadTransform, Engine::Component, LocalCamera, HeadTransform, Character);
DESCRIBE(Drop, Engine::Component);
DESCRIBE(PandrelDebugCommandSender, Engine::Component);
DESCRIBE(BenchmarkerSettings, Engine::DataAsset, _jobsToIgnore);
DESCRIBE(StoreBenchmarkReportRequest, void, ReportName, Content);
DESCRIBE(BenchmarkPreloader, Engine::Component);

void EmptyScrollableViewModel::OnSceneStart() {
  ViewModel::OnSceneStart();
  NullableContexts = std::vector<Engine::Any>(size_t(std::max(_contextsNumber, 0)));
  if (auto lists = Owner().FindBelow<RecyclerListsManager>()) lists->RefreshRecyclerLists();
}

void BenchmarkPreloader::HandleSceneStart() { Engine::Scenes::Load(""); }

}  // namespace Quib
