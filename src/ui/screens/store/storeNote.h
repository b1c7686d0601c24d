#pragma once
#include "frame/cQuorvansKivoFactory.h"

// A slip of paper in the lower right corner of a page: words, and a number beside them, which is returned.
ui::Ref<cKivoLabel> createStoreNote(cQuorvansKivoFactory&, const std::string& text, const std::string& value);
