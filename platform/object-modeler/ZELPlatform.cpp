/*
 * Defines the platform library's own module object, which announces its registration lines.
 */
#include "object-modeler/ZELRegistration.h"

ZEL_MODULE(ZELPlatform)
