#pragma once

class FieldSet;
class QWidget;
struct PipingDocument;

// Returns the Automation tab. It has a page with the preset for each kind of module, and a page where the user ticks
// the pipe sizes that Auto-Size may choose.
QWidget *automationTab(FieldSet &fields, PipingDocument &document);
