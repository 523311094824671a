/*
 * Fills the information tab by handing a list of control names, captions and document fields to
 * addProjectInfo(), which builds the controls.
 */
#include "ConductivityTabs.h"
#include "frmConductivity.h"

#include "ui/sections/ProjectInfoTab.h"

void addInformationTab(frmConductivity &window)
{
    ConductivityDocument &document = window.document();
    // The pointers lead straight into the document, which must outlive the tab. The drill date is
    // stored in currentDate. The end date has no caption of its own, because it belongs to the
    // test dates in the entry before it.
    addProjectInfo(window.addTab(Text::Information), window.fields, document, {
        {"INProjectNameText", Text::ProjectName, &document.projectName},
        {"INProjectAddressText", Text::ProjectAddress, &document.projectAddress},
        {"INProjectCityText", Text::City, &document.projectCity},
        {"INProjectStateText", Text::State, &document.projectState},
        {"INProjectZipText", Text::Zip, &document.projectZip},
        {"INDesignerNameText", Text::PreparedBy, &document.designerName},
        {"INDesignerEmailText", Text::Email, &document.designerEmail},
        {"INDesignerPhoneText", Text::PhoneCaption, &document.designerPhone},
        {"INDateDTPicker", Text::DrillDate, &document.currentDate},
        {"INStartDateDTPicker", Text::TestDates, &document.projectStartDate},
        {"INEndDateDTPicker", {}, &document.projectEndDate},
    });
}
