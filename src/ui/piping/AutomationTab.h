#pragma once

class FieldSet;
class QWidget;
struct PipingDocument;

// Returns the Automation tab. It has one page for each kind of module, with the settings that a new module starts with.
// On another page the user ticks the pipe sizes that Auto-Size may choose.
QWidget *automationTab(FieldSet &fields, PipingDocument &document);
