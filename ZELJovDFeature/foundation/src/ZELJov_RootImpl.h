/*
 * A class for ZELIJov_Root that adds nothing of its own.
 */
#pragma once
#include "interfaces/ZELIJov_Root.h"

class ZELJov_RootImpl : public virtual ZELIJov_Root {};
