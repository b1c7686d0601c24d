#pragma once
#include "cKivoImageBase.h"

// A frame of eight pictures around a plain colour.
class cKivoNinePieceImage : public cKivoImageBase {
public:
    cKivoNinePieceImage(const cKivoNinePieceImageDef& def, double width, double height);
    std::string_view ClassName() const override { return "cKivoNinePieceImage"; }
};
