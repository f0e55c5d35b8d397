/*
 * Holds one placeholder test that passes without starting a server.
 */
namespace Bramblemane.Server.Tests;

public class ServerTests
{
    [Fact]
    public void Placeholder() => Assert.True(true);
}
