namespace Skelmoor.Tests;

public sealed class RefreshHelperTests() : TouchTest(new TwoFingerInputModule())
{
    enum Element { Card, Icon, Light, Room }

    [Fact]
    public void Clearing_a_card_hides_its_elements_and_restores_their_original_values()
    {
        var card = AddPlate(0, 0, 100, 100);
        var icon = AddPlate(5, 6, 10, 10, card).Rect;
        var light = AddPlate(0, 0, 10, 10, card).Add<CanvasGroup>();
        var room = card.Add(new LayoutElement { PreferredWidth = 40 });
        var elements = new RefreshHelper(card);
        elements.Push(Element.Icon, icon);
        elements.Push(Element.Light, light);
        elements.Push(Element.Room, room);

        elements.LocalScale(Element.Icon, new Vector2(2));
        elements.GetData(Element.Icon).Tween = icon.TweenAnchoredY(50, 1);
        elements.CanvasGroupAlpha(Element.Light, 0.3f);
        elements.Activate<LayoutElement>(Element.Room).PreferredWidth = 90;
        Hand.Wait(10);
        elements.ClearAll();
        elements.Activate(Element.Icon);
        Hand.Wait(10);

        Assert.True(card.Active);
        Assert.True(icon.Object.Active);
        Assert.False(light.Object.Active);
        Assert.Equal((new Vector2(5, 6), Vector2.One, 1, 40),
            (icon.AnchoredPosition, icon.Object.Scale, light.Opacity, room.PreferredWidth));
        Assert.Null(elements.GetElement<Image>(Element.Icon));
        Assert.Throws<KeyNotFoundException>(() => elements.GetData(Element.Card));
    }
}
