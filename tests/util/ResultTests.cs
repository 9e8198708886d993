/*
 * Checks the texts of results and errors, which differ in depth.
 */
using Util;

namespace UtilTests;

public class ResultTests
{
    [Fact]
    public void A_result_lists_its_errors_as_text()
    {
        var broken = Result<string, int>.Error(7, null, new ErrorInfo("deep", "reason"));
        // A result writes out its inner error.
        Assert.Equal($"Error: Error=7, Message=.  Inner Error: {Environment.NewLine}Error=deep, Message=reason.", broken.ToString());
        Assert.Equal((false, null, 7, ""),
            (broken.IsSuccessful, broken.SuccessValueOrDefault, broken.ErrorInfo!.Error, broken.ErrorInfo.Message));
        Assert.Equal("Success: cat", Result<string, int>.Success("cat").ToString());
        Assert.Equal("Success", Result<int>.Success().ToString());
        // An ErrorInfo leaves its inner error out but describes the exception, whose stack trace
        // is empty because it was never thrown.
        Assert.Equal("Error=1, Message=m, Exception Type=System.TimeoutException, Exception Message=late, Stack Trace: ",
            new ErrorInfo(1, "m", new ErrorInfo(2, "unseen"), new TimeoutException("late")).ToString());
    }
}
