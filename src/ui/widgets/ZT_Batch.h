#pragma once
#include "engine/object/Component.h"
#include "ui/widgets/ZT_Number.h"

/// The round mark with a count on buttons that have news. Without a count it is a mark all the same.
class ZT_Batch : public Component {
    COMPONENT(ZT_Batch)
public:
    static Ref<ZT_Batch> create(std::string_view sName, Object* goParent, const Text& sNum);
    void setNum(const Text& sNum);

    void start() override;

private:
    Text sNum_;
    Ref<ZT_Number> number_;
};
