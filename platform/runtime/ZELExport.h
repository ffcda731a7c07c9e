#pragma once

// Everything is hidden by default; this stands on what other libraries may use.
#define ZEL_EXPORT __attribute__((visibility("default")))
