/*
 * Makes containers, groups and labels, and applies the options that components share.
 * CreateContainer puts its container straight into the target and remembers it. The other creators
 * build a widget and hand it to AddComponent, whose Place adds it to the remembered container,
 * sets its position and then applies the options. So a container has to be made before the first
 * widget.
 */
#include "cKivoFactory.h"
#include "cGameError.h"
#include "cKivoTooltipMgr.h"

void cKivoFactory::Place(double x, double y, cKivoComponent& component, const cKivoOptions& options) {
    // The container is held weakly, so this also fails when the last one made has since been
    // destroyed.
    auto group = mCurrentGroup.Get();
    if (!group) throw cGameError("A factory needs a container before anything else");
    group->Add(ui::Ref<cKivoComponent>(&component));
    component.x = x, component.y = y;
    CheckForGlobalOptions(component, options);
}

// An unset option leaves the field as the widget already had it.
template <class T> static void take(const std::optional<T>& option, T& field) {
    if (option) field = *option;
}

void cKivoFactory::CheckForGlobalOptions(cKivoComponent& component, const cKivoOptions& options) {
    if (options.tooltipDelay) component.SetTooltipDelay(*options.tooltipDelay);
    if (options.tooltipFunction) component.SetTooltipFunction(options.tooltipFunction);
    if (!options.tooltipText.empty()) component.SetTooltip(cKivoTooltipMgr::GetInstance().CreateTooltip(options.tooltipText, options.isHtml));
    take(options.alpha, component.alpha);
    take(options.visible, component.visible);
    take(options.mouseChildren, component.pointerChildren);
    take(options.mouseEnabled, component.pointer);
    take(options.mouseClickSound, component.MouseClickSound);
    take(options.mouseOverSound, component.MouseOverSound);
    if (options.enabled) component.SetEnabled(*options.enabled);
    take(options.useHandCursor, component.hand);
    static int nextUniqueId = 0;                        // of all factories
    // The counter serves all classes and advances for unnamed components alone: two unnamed
    // containers in a row can become cKivoContainer0 and cKivoContainer1. Applying nameless
    // options a second time gives the component a new name.
    component.name = options.name.empty() ? std::string(component.ClassName()) + std::to_string(nextUniqueId++) : options.name;
    // A label gets its filters through cKivoLabelOptions; options.filters would overwrite those
    // that a style brought.
    if (!dynamic_cast<cKivoLabel*>(&component)) take(options.filters, component.filters);
    take(options.tabEnabled, component.tab);
    take(options.tabChildren, component.tabChildren);
    component.SetAlignmentProperties(options);
}

ui::Ref<cKivoContainer> cKivoFactory::CreateContainer(double x, double y, double width, double height, const cKivoOptions& options) {
    // Goes around Place, which would demand an earlier container and nest this one in it.
    auto container = mTarget->Add(ui::New<cKivoContainer>(width, height));
    container->x = x, container->y = y;
    mCurrentGroup = container.get();
    CheckForGlobalOptions(*container, options);
    return container;
}

ui::Ref<cKivoHGroup> cKivoFactory::CreateHGroup(double x, double y, cKivoGroup::cElements elements, double gap, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoHGroup>(std::move(elements), gap), options);
}

ui::Ref<cKivoVGroup> cKivoFactory::CreateVGroup(double x, double y, cKivoGroup::cElements elements, double gap, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoVGroup>(std::move(elements), gap), options);
}

ui::Ref<cKivoHTabGroup> cKivoFactory::CreateHTabGroup(double x, double y, double gap, cKivoHTabGroup::cChangedCB changedCB,
                                                      const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoHTabGroup>(gap, std::move(changedCB)), options);
}

ui::Ref<cKivoLabel> cKivoFactory::CreateLabel(double x, double y, const std::string& font, double size, cKivoLabelOptions label,
                                              const cKivoOptions& options) {
    // An unset spacing becomes an explicit 0 before the label sees it.
    label.verticalSpacing = label.verticalSpacing.value_or(0);
    return AddComponent(x, y, ui::New<cKivoLabel>(font, size, std::move(label)), options);
}

ui::Ref<cKivoLabel> cKivoFactory::CreateLabelWithStyle(double x, double y, const cKivoLabelStyleDef& style, double size, cKivoLabelOptions label,
                                                       const cKivoOptions& options) {
    // Sets the caller's colour aside: with fontColor 0x7F3300 the constructor still sees
    // style.Color, and SetColour gets 0x7F3300 afterwards.
    std::optional<std::uint32_t> colour = std::exchange(label.fontColor, style.Color);
    std::string html = std::exchange(label.htmlText, {});
    // Replaces any filters that the caller put into label.
    label.filters = style.Filters;
    label.verticalSpacing = label.verticalSpacing.value_or(0);
    auto made = ui::New<cKivoLabel>(style.FontName, size, std::move(label));
    if (colour) made->SetColour(*colour);               // only the style's own colour decides on the shadow
    if (!html.empty()) made->SetHtmlText(html);         // after the colour, so that it keeps its own
    return AddComponent(x, y, std::move(made), options);
}
