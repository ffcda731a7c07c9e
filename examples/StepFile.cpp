/*
 * Hands the body's shape unchanged to a STEP writer, then writes the file; a failure of either
 * step becomes the same exception, which names the path.
 */
#include "StepFile.h"
#include <Message.hxx>
#include <Message_Messenger.hxx>
#include <STEPControl_Writer.hxx>
#include <stdexcept>

void WriteStepFile(const ZELBody_var& body, const std::string& path)
{
  Message::DefaultMessenger()->ChangePrinters().Clear();   // the writer reports its progress there
  STEPControl_Writer writer;
  if (writer.Transfer(body->GetShape(), STEPControl_AsIs) != IFSelect_RetDone || writer.Write(path.c_str()) != IFSelect_RetDone)
    throw std::runtime_error(path + " cannot be written");
}
