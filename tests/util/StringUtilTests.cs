/*
 * Checks that StringUtil writes and reads values independently of the current culture, and falls
 * back to the given default for unreadable text.
 */
using System.Globalization;
using Util;

namespace UtilTests;

public class StringUtilTests
{
    [Fact]
    public void Texts_of_values_are_the_same_in_every_country()
    {
        var home = CultureInfo.CurrentCulture;
        try
        {
            // German swaps the point and the comma, so any use of the current culture would show.
            CultureInfo.CurrentCulture = new CultureInfo("de-DE");
            Assert.Equal("1.5", StringUtil.ToStringInvariant(1.5m));
            Assert.Equal("1,234.50", 1234.5.ToStringInvariant("N2"));
            Assert.Equal("", StringUtil.ToStringInvariant(null));
            // Parentheses mark a negative number.
            Assert.Equal(-1234.5f, StringUtil.ParseFloat("(1,234.5)", 0));
        }
        finally { CultureInfo.CurrentCulture = home; }
    }

    [Fact]
    public void What_cant_be_read_gives_the_default()
    {
        // Spaces and a sign are accepted, but a fraction isn't cut to 12.
        Assert.Equal((12, 7), (StringUtil.ParseInt(" +12 ", 7), StringUtil.ParseInt("12.5", 7)));
        Assert.Equal((true, false), (StringUtil.ParseBool(" TRUE ", false), StringUtil.ParseBool("yes", false)));
        Assert.Equal(0.5f, StringUtil.ParseFloat("half", 0.5f));
    }
}
