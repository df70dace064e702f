// The destructors of all interfaces: with them, the interfaces' type information lives in this library alone,
// and casts and exceptions work across its border.

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/file_system.h"
#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/logger.h"
#include "host/zoltapi/nutzdaten.h"
#include "host/zoltapi/print/iterator_attendant.h"
#include "host/zoltapi/print/object_factory.h"
#include "host/zoltapi/print_engine.h"
#include "host/zoltapi/print_view.h"
#include "host/zoltapi/process_context.h"
#include "host/zoltapi/progress.h"
#include "host/zoltapi/public_key_checker.h"
#include "host/zoltapi/registration.h"
#include "host/zoltapi/results.h"
#include "host/zoltapi/services.h"
#include "host/zoltapi/settings.h"

namespace zolt::plugin2::iface {

// Where a class's other virtual functions are pure, its destructor is the first one defined out of
// line, and the Itanium C++ ABI places vtable and type information beside that definition.
// Defaulting it in the header would let each binary that uses the class emit its own copy.
IDeliveryInput::~IDeliveryInput() = default;
IDeliveryParameters::~IDeliveryParameters() = default;
IFileSystemObject::~IFileSystemObject() = default;
// The only virtual function of its class: it makes handles polymorphic, which the dynamic_cast in
// factories.cpp needs.
IHostHandle::~IHostHandle() = default;
// The host's logger is a static object that isn't deleted through this interface, yet the
// definition is needed for the type information.
IHostLogger::~IHostLogger() = default;
IHostProgress::~IHostProgress() = default;
// DeliveryInput deletes the Nutzdaten through this destructor, and the virtual call ends in the
// plug-in's code.
INutzdaten::~INutzdaten() = default;
INutzdatenblock::~INutzdatenblock() = default;
// Declared again in the derived class, since an implicit destructor would be inline and tie the
// type information to no single library.
INutzdatenblockTh12::~INutzdatenblockTh12() = default;
IOstralDataProcessingService::~IOstralDataProcessingService() = default;
IPluginRegistration::~IPluginRegistration() = default;
IPrintDaten::~IPrintDaten() = default;
IPrintDatenIterator::~IPrintDatenIterator() = default;
IProcessContext::~IProcessContext() = default;
IProcessingInfoService::~IProcessingInfoService() = default;
IPublicKeyChecker::~IPublicKeyChecker() = default;
IResultEntry::~IResultEntry() = default;
IResultList::~IResultList() = default;
ISchemaResolverService::~ISchemaResolverService() = default;
ISchemaResolverServiceTh12::~ISchemaResolverServiceTh12() = default;
ISelectListService::~ISelectListService() = default;
ISettingsReader::~ISettingsReader() = default;
ITransferHeader::~ITransferHeader() = default;

}  // namespace zolt::plugin2::iface

namespace zolt::print2 {

// A member must be defined in a namespace that encloses its class, hence this second block.
FormatTemplate::~FormatTemplate() = default;
FormatTemplateInstanceAbstract::~FormatTemplateInstanceAbstract() = default;
IPrintEngine::~IPrintEngine() = default;
IPrintParameters::~IPrintParameters() = default;
ObjectAllocator::~ObjectAllocator() = default;

}  // namespace zolt::print2
