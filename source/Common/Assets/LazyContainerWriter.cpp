#include "source/Common/Assets/LazyContainerWriter.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

LazyContainerWriter::LazyContainerWriter(const ILazyWritableContainer& container, std::string filename)
    : _container(container), _filename(std::move(filename)) {}
LazyContainerWriter::~LazyContainerWriter() { Stop(); }

void LazyContainerWriter::Save() {
  if (!_running)
    Morvent::EventProxy::OnLateUpdate.AddListener(Engine::Bind<&LazyContainerWriter::OnWriterUpdate>(this));
  _running = true;
  Invalidate();
}

void LazyContainerWriter::Invalidate() {
  _data.clear();
  _flush = false;
}

void LazyContainerWriter::Fill() {
  _container.Serialize(_data);
  _flush = true;
}
void LazyContainerWriter::Write() {
  Engine::Files::Write(_filename, _data);
  Stop();
}

void LazyContainerWriter::OnWriterUpdate() { _flush ? Write() : Fill(); }

void LazyContainerWriter::SaveNow() {
  Save();
  Fill();
  try {
    Write();
  } catch (const Engine::FileError&) { Engine::Log::WriteException(_filename); }
}

void LazyContainerWriter::Stop() {
  if (!_running) return;
  Morvent::EventProxy::OnLateUpdate.RemoveListener(Engine::Bind<&LazyContainerWriter::OnWriterUpdate>(this));
  _running = false;
  Invalidate();
}

}  // namespace Quib
