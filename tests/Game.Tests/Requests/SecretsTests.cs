using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class SecretsTests
{
    [Theory]
    [InlineData("""tag <{"Id":7,"Pass":"a\"b,}","Deck":[1]}> ok""", """tag <{"Id":7,"Pass":***,"Deck":[1]}> ok""")]
    [InlineData("""{"Auth":{"Pass":"x}","Id":[1,{}]},"Cmd":"Go"}""", """{"Auth":***,"Cmd":"Go"}""")]
    [InlineData("""{"token" : 12, "Sig":null}""", """{"token" : ***, "Sig":***}""")]
    [InlineData("""{"Signature":"cut sho""", """{"Signature":***""")]
    [InlineData("""{"Auth":{"Pass":"cut sho""", """{"Auth":***""")]
    [InlineData("""{"Passed":"x","Say":"Token"}""", """{"Passed":"x","Say":"Token"}""")]
    public void Passwords_and_signatures_are_masked_in_the_log(string text, string masked) => Assert.Equal(masked, Secrets.Mask(text));
}
